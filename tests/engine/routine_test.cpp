#include "tests/engine/core_fixture.h"

namespace kestrova {

struct Host : Component {};

class RoutineTest : public CoreTest {
protected:
    Host& Main = CreateObject("Host")->Add<Host>();
    std::string Trace;  // one letter for each step of a routine, | for each frame

    std::string TraceOfFrames(int count, double seconds = 0.1) {
        for (int i = 0; i < count; ++i) {
            Step(seconds);
            Trace += '|';
        }
        return std::exchange(Trace, {});
    }
};

TEST_F(RoutineTest, WaitsTheStatedFramesAndSeconds) {
    Main.StartRoutine([this]() -> Routine {
        Trace += 'a';
        co_await Frames(0);
        Trace += 'b';
        co_await NextFrame();
        Trace += 'c';
        co_await Frames(2);
        Trace += 'd';
        co_await Seconds(0.15);
        Trace += 'e';
        co_await Seconds(0);
        Trace += 'f';
        co_await RealSeconds(0);
        Trace += 'g';
    });
    EXPECT_EQ(TraceOfFrames(7), "abc||d||e|fg||");
}

TEST_F(RoutineTest, PausesWithTheGameExceptForRealSeconds) {
    Game.Clock.Scale = 0;
    Main.StartRoutine([this]() -> Routine {
        co_await RealSeconds(0.15);
        Trace += 'r';
        co_await Seconds(0.1);
        Trace += 'g';
    });
    EXPECT_EQ(TraceOfFrames(4), "|r|||");
    Game.Clock.Scale = 1;
    EXPECT_EQ(TraceOfFrames(2), "g||");
}

TEST_F(RoutineTest, EndOfFrameContinuesAfterDrawing) {
    const Connection connection = Game.Draw.Connect([this] { Trace += 'D'; });
    Main.StartRoutine([this]() -> Routine {
        for (int i = 0; i < 2; ++i) {
            co_await EndOfFrame();
            Trace += 'e';
        }
    });
    EXPECT_EQ(TraceOfFrames(3), "De|De|D|");
}

/// Each link starts the next one and waits until that has ended.
Routine WaitInAChain(Component& host, int links, std::string& trace) {
    if (links == 0) co_await Frames(2);
    else {
        const RoutineHandle next =
            host.StartRoutine([&host, links, &trace] { return WaitInAChain(host, links - 1, trace); });
        co_await Until([next] { return !next.IsRunning(); });
    }
    trace += std::to_string(links);
}

TEST_F(RoutineTest, GoesOnInTheFrameInWhichAnotherRoutineEnds) {
    Main.StartRoutine([this] { return WaitInAChain(Main, 3, Trace); });
    EXPECT_EQ(TraceOfFrames(3), "|0123||");
}

TEST_F(RoutineTest, WaitsForAnEventAndReceivesItsArguments) {
    Event<int, const std::string&> answer;
    Main.StartRoutine([&]() -> Routine {
        Raised raised(answer);
        answer.Raise(7, "seven");
        const auto [number, text] = co_await raised;
        Trace += text + std::to_string(number);
    });
    EXPECT_EQ(Trace, "seven7") << "it had been raised already: no frame is lost";
}

Routine Sink(int depth, std::string& trace) {
    if (depth == 0) throw InvalidOperationError("bottom");
    co_await Sink(depth - 1, trace);
    trace += '!';
}

TEST_F(RoutineTest, ErrorsPassThroughLongChainsOfRoutines) {
    Main.StartRoutine([this]() -> Routine {
        try {
            co_await Sink(100'000, Trace);
        } catch (const InvalidOperationError&) { Trace += 'x'; }
        throw InvalidOperationError("unheard");
    });
    EXPECT_EQ(Trace, "x");
    EXPECT_EQ(Log, Lines{"unheard | Host routine of /Host"});
}

struct Flag {
    std::string& Trace;
    ~Flag() { Trace += '~'; }
};

TEST_F(RoutineTest, DestroysItsLocalsWhenItIsStoppedOrItsObjectDeactivated) {
    const auto wait = [this]() -> Routine {
        const Flag flag{Trace};
        co_await Frames(1000);
        Trace += '!';
    };
    const RoutineHandle stopped = Main.StartRoutine(wait);
    EXPECT_TRUE(stopped.IsRunning());
    stopped.Stop();
    EXPECT_FALSE(stopped.IsRunning());
    EXPECT_EQ(std::exchange(Trace, {}), "~");
    Main.StartRoutine(wait);
    Main.SetEnabled(false);
    EXPECT_EQ(Trace, "") << "disabling ends only frames";
    Main.Object().SetActive(false);
    EXPECT_EQ(std::exchange(Trace, {}), "~");
    EXPECT_FALSE(Main.StartRoutine(wait).IsRunning());
    EXPECT_EQ(Log, Lines{"A routine was not started: its object is not active. | Host routine of /Host"});
}

TEST_F(RoutineTest, EndsAtItsNextWaitWhenItStopsItself) {
    Main.StartRoutine([this]() -> Routine {
        const Flag flag{Trace};
        Main.StopRoutines();
        Trace += 'a';
        co_await Frames(0);
        Trace += 'b';
    });
    EXPECT_EQ(Trace, "a~");
}

TEST_F(RoutineTest, CallAfterCallsOnceAndCallEveryRepeats) {
    Main.CallAfter(0.15, [this] { Trace += 'o'; });
    const RoutineHandle every = Main.CallEvery(0.2, [this] { Trace += 'e'; });
    EXPECT_EQ(TraceOfFrames(6), "|oe||e||e|");
    every.Stop();
    EXPECT_EQ(TraceOfFrames(3), "|||");
}

}  // namespace kestrova
