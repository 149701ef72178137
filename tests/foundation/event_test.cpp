#include "foundation/errors.h"
#include "foundation/event.h"
#include "foundation/random.h"

#include <gtest/gtest.h>

namespace kestrova {

using Names = std::vector<std::string>;

TEST(Event, CallsItsHandlersInTheOrderOfSubscription) {
    Event<int> fired;
    Names heard;
    Connection held = fired.Connect([&](int shots) { heard.push_back("first " + std::to_string(shots)); });
    held += fired.Connect([&] { heard.push_back("second"); });
    fired.Raise(3);
    EXPECT_EQ(heard, (Names{"first 3", "second"}));
}

TEST(Event, EndsASubscriptionWithItsConnection) {
    Event<> fired;
    int calls = 0;
    {
        const Connection connection = fired.Connect([&] { ++calls; });
        fired.Raise();
    }
    fired.Raise();
    EXPECT_EQ(calls, 1);
}

TEST(Event, AHandlerAddedDuringARaiseIsCalledFromTheNextOneOn) {
    Event<> fired;
    Connection late;
    int calls = 0;
    const Connection connection = fired.Connect([&] {
        if (!late) late = fired.Connect([&] { ++calls; });
    });
    fired.Raise();
    EXPECT_EQ(calls, 0);
    fired.Raise();
    EXPECT_EQ(calls, 1);
}

TEST(Event, AHandlerDisconnectedDuringARaiseIsNotCalled) {
    Event<> fired;
    Connection second;
    const Connection first = fired.Connect([&] { second.Disconnect(); });
    second = fired.Connect([] { FAIL() << "It had left."; });
    fired.Raise();
}

TEST(Event, MayBeDestroyedByItsHandler) {
    auto fired = std::make_unique<Event<>>();
    int calls = 0;
    Connection connection = fired->Connect([&] { fired.reset(); });
    connection += fired->Connect([&] { ++calls; });
    fired->Raise();
    EXPECT_EQ(calls, 0);
    EXPECT_FALSE(connection);
}

TEST(Event, OnceCallsItsHandlerOnceEvenIfItRaisesTheEventAgain) {
    Event<> fired;
    int calls = 0;
    const Connection connection = fired.Once([&] {
        ++calls;
        fired.Raise();
    });
    fired.Raise();
    EXPECT_EQ(calls, 1);
}

TEST(Event, RaisesTheFirstErrorAfterAllHandlersRan) {
    Event<> fired;
    bool isReached = false;
    Names log;
    EngineLog::SetCapture(
        [&](std::string_view message, std::string_view, LogKind) { log.emplace_back(message); });
    Connection held = fired.Connect([] { throw InvalidOperationError("first"); });
    held += fired.Connect([] { throw InvalidOperationError("second"); });
    held += fired.Connect([&] { isReached = true; });
    try {
        fired.Raise();
        FAIL() << "Nothing was raised.";
    } catch (const InvalidOperationError& error) { EXPECT_STREQ(error.what(), "first"); }
    EngineLog::SetCapture({});
    EXPECT_TRUE(isReached);
    EXPECT_EQ(log, Names{"second"});
}

/// Handlers that connect, disconnect, raise and destroy random events. The address sanitizer finds the faults.
TEST(Event, SurvivesHandlersThatChangeRandomEvents) {
    for (std::uint32_t seed = 1; seed <= 300; ++seed) {
        Random random(seed);
        std::vector<std::unique_ptr<Event<>>> events(4);
        std::vector<Connection> connections(12);
        int depth = 0;
        std::function<void()> act = [&] {
            if (depth == 4) return;
            ++depth;
            for (int i = 0; i < 3; ++i) {
                auto& event = events[std::size_t(random.Range(0, 4))];
                auto& connection = connections[std::size_t(random.Range(0, 12))];
                switch (random.Range(0, 7)) {
                    case 0: connection.Disconnect(); break;
                    case 1: event.reset(); break;
                    case 2: connection += std::move(connections[std::size_t(random.Range(0, 12))]); break;
                    case 3:
                        if (event) event->Raise();
                        break;
                    default:
                        if (!event) event = std::make_unique<Event<>>();
                        // The capture owns a subscription, which ends with the handler.
                        connection = random.CheckChance(0.3)
                                         ? event->Once(act)
                                         : event->Connect([&act, own = std::make_shared<Connection>(
                                                                     event->Connect([] {}))] { act(); });
                }
            }
            --depth;
        };
        for (int i = 0; i < 20; ++i) act();
    }
}

}  // namespace kestrova
