#include "startup/crash_handler.h"

#include "foundation/engine_log.h"
#include "platform/files.h"
#include "tests/temp_folder.h"

#include <gmock/gmock.h>

#include <csignal>
#include <future>

namespace kestrova::startup {

using testing::AllOf;
using testing::HasSubstr;
using testing::StartsWith;

[[gnu::noinline]] static int ReadElement(std::size_t index) { return std::vector(3, 0).at(index); }

[[gnu::noinline]] static int Overflow(int depth) {
    const volatile int kept = depth;
    return depth < 0 ? 0 : Overflow(depth + 1) + kept;
}

static void CrashWhileLogging() {
    EngineLog::SetCapture([](auto...) { raise(SIGSEGV); });
    EngineLog::Write(LogKind::Log, "Tapped the last button");
}

struct Crash {
    int Signal;
    void (*Cause)();
    const char* Function;
};

/// Crashes of the whole program, each in a process of its own.
class CrashDeathTest : public testing::TestWithParam<Crash> {};

TEST_P(CrashDeathTest, TheNextStartLogsItsReport) {
    const TempFolder folder;
    const auto crash = [&] {
        InstallCrashHandler();
        KeepCrashReport(folder.Path);
        EngineLog::Write(LogKind::Log, "Tapped the last button");
        GetParam().Cause();
    };
    EXPECT_EXIT(crash(), testing::KilledBySignal(GetParam().Signal), "The game has crashed: ");

    std::vector<std::string> messages, traces;
    EngineLog::SetCapture([&](std::string_view message, std::string_view trace, LogKind) {
        messages.emplace_back(message);
        traces.emplace_back(trace);
    });
    const platform::Files files(folder.Path);
    LogLastCrash(files);
    LogLastCrash(files);
    EngineLog::SetCapture({});
    ASSERT_EQ(messages.size(), 1u) << "once";
    EXPECT_THAT(messages[0],
                AllOf(StartsWith("The game crashed at 20"), HasSubstr(sigdescr_np(GetParam().Signal))));
    EXPECT_THAT(traces[0], AllOf(HasSubstr("Tapped the last button"), HasSubstr(GetParam().Function)));
}

INSTANTIATE_TEST_SUITE_P(All, CrashDeathTest,
                         testing::Values(Crash{SIGSEGV, [] { raise(SIGSEGV); }, "CrashDeathTest"},
                                         Crash{SIGSEGV, [] { Overflow(0); }, "kestrova::startup::Overflow("},
                                         Crash{SIGSEGV, &CrashWhileLogging,
                                               "kestrova::startup::CrashWhileLogging()"},
                                         Crash{SIGABRT, []() noexcept { ReadElement(9); },
                                               "Thrown from:\nkestrova::startup::ReadElement("}));

TEST(LoggedExceptions, NameTheFunctionsThatHaveThrownThem) {
    std::string trace;
    EngineLog::SetCapture([&](std::string_view, std::string_view text, LogKind) { trace = text; });
    const auto where = [] { return "here"; };
    RunGuarded([] { ReadElement(9); }, where);
    EXPECT_THAT(trace, StartsWith("here\nkestrova::startup::ReadElement(unsigned long)"));
    std::future<int> onAnotherThread = std::async(std::launch::async, [] { return ReadElement(9); });
    onAnotherThread.wait();
    RunGuarded([] { RunGuarded([] { throw 1; }, [] { return "another one"; }); }, where);
    RunGuarded([&] { onAnotherThread.get(); }, where);
    EXPECT_THAT(trace, StartsWith("here\nkestrova::startup::ReadElement(unsigned long)"));
    RunGuarded([] { throw SerializationError("x.json: a text is at fault, not a function"); }, where);
    EXPECT_EQ(trace, "here");
    EngineLog::SetCapture({});
}

}  // namespace kestrova::startup
