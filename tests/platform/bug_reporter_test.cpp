#include "platform/log/bug_reporter.h"

#include "foundation/device_clock.h"
#include "foundation/json/json.h"
#include "platform/log/datadog_log_writer.h"
#include "platform/log/file_log_writer.h"
#include "startup/crash_handler.h"
#include "tests/engine/core_fixture.h"
#include "tests/platform/scripted_http.h"
#include "tests/temp_folder.h"

#include <gmock/gmock.h>

namespace kestrova::platform {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

class BugReporterTest : public CoreTest {
protected:
    BugReporterTest() {
        Reporter.AddLocalWriter(std::make_unique<FileLogWriter>(Data));
        auto remote = std::make_unique<DatadogLogWriter>(
            DatadogLogWriter::Settings{.Host = "https://intake", .ApiKey = "secret", .ClientVersion = "1.2"},
            Data, Http);
        Remote = remote.get();
        Reporter.AddRemoteWriter(std::move(remote));
    }
    std::vector<std::string> FileLines() const {
        std::istringstream text(Data.Read("log.txt").value_or(""));
        std::vector<std::string> lines;
        for (std::string line; std::getline(text, line);) lines.push_back(line);
        return lines;
    }
    static void Warn(const std::string& text) { EngineLog::Write(LogKind::Warning, text); }
    void Wait(double seconds) {
        for (double time = 0; time < seconds; time += 0.1) Game.RunFrame(0.1);
    }

    TempFolder Folder;
    Files Data{Folder.Path};
    ScriptedHttp Http;
    std::string Version = "1.2";
    BugReporter Reporter{[this] { return BugReporter::Facts{.DeviceId = "d", .ClientVersion = Version}; }};
    DatadogLogWriter* Remote;
};

TEST_F(BugReporterTest, ALineOfTheLogBecomesAJsonRecord) {
    EngineLog::Write(LogKind::Log, "[12:00:01] [UI] Popup shown", "here\nand there");
    const std::string place = "stage.json: Rect has no such member. At .children[2].Widgit (line 24).";
    EngineLog::Write(LogKind::Log, place);
    const auto lines = FileLines();
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_THAT(
        lines[0],
        HasSubstr(R"("status":"Info","message":"Popup shown","logGroup":"UI","stackTrace":"here\nand)"));
    EXPECT_THAT(lines[0],
                HasSubstr(R"("deviceId":"d","playerId":"N/A","playerName":"N/A","clientVersion":"1.2")"));
    EXPECT_THAT(lines[1], HasSubstr(R"("message":")" + place + R"(","logGroup":"")"));
    Reporter.ConfigureLocalLogging(LogLevel::Errors);
    Warn("quiet");
    EXPECT_EQ(FileLines().size(), 2u);
}

TEST_F(BugReporterTest, TheQueueIsSentInBatchesEveryFiveSeconds) {
    for (int i = 0; i < 12; ++i) Warn("Problem " + std::to_string(i));
    Warn("Problem 11");  // repeats the last message
    Wait(4.7);
    EXPECT_TRUE(Http.Requests.empty());
    Wait(0.2);
    ASSERT_GE(Http.Requests.size(), 1u);
    EXPECT_EQ(Http.Requests[0].Url, "https://intake/v1/input/secret");
    EXPECT_EQ(FromJson<std::vector<RawJson>>(Http.Requests[0].Body).size(), 5u);
    while (Http.Waiting()) Http.Answer({});
    const std::size_t sent = Http.Requests.size();
    Wait(4.5);
    EXPECT_EQ(Http.Requests.size(), sent);
}

TEST_F(BugReporterTest, OnlyWarningsOfTheCurrentVersionAreQueuedForTheServer) {
    const auto queued = [&] {
        Wait(1);  // the queue is written once a second
        return FromJson<std::vector<LogObject>>(Data.Read(DatadogLogWriter::FILE_NAME).value()).size();
    };
    EngineLog::Write(LogKind::Log, "news");
    Warn("[EGL] Unable to acquire context: lost");
    Warn("An Unavailable product was asked for");
    EXPECT_EQ(queued(), 0u);
    Version = "0.9";
    Warn("old");
    EXPECT_EQ(queued(), 0u);
    Version = "1.2";
    Warn("Damaged: \xFF\x80");
    EXPECT_EQ(queued(), 1u) << "the queue can still be read";
    for (int i = 0; i < 1005; ++i) Warn(std::to_string(i));
    EXPECT_EQ(queued(), 1001u);
}

TEST_F(BugReporterTest, ACrashReportWithATruncatedRussianLineCanBeReadFromTheQueue) {
    std::string line;
    while (line.size() < 300) line += "Ж";
    for (std::size_t i = 0; i < EngineLog::RecentCount; ++i) EngineLog::Write(LogKind::Log, line);
    Data.Write("crash.txt", std::string("Aborted\n") + EngineLog::GetRecentLine(0));
    startup::LogLastCrash(Data);
    const auto queue = FromJson<std::vector<LogObject>>(Data.Read(DatadogLogWriter::FILE_NAME).value());
    ASSERT_EQ(queue.size(), 1u);
    EXPECT_THAT(queue[0].Text("stackTrace"), StartsWith("ЖЖЖ"));
}

TEST_F(BugReporterTest, AnErrorIsSavedAtOnceAndAWarningAtTheLatestAtTheEnd) {
    const auto queue = [&] { return Data.Read(DatadogLogWriter::FILE_NAME).value(); };
    EngineLog::Write(LogKind::Error, "It breaks");
    EXPECT_THAT(queue(), HasSubstr("It breaks"));
    {
        DatadogLogWriter ending({.ClientVersion = "1.2"}, Data, Http);
        LogObject warning(UtcNow(), LogLevel::Warnings, "It ends");
        warning.AddDataObject("clientVersion", "1.2");
        ending.WriteLog(warning);
    }
    EXPECT_THAT(queue(), HasSubstr("It ends"));
}

TEST_F(BugReporterTest, AFailedUploadOrWriteIsLoggedOnceAndLosesNoMessages) {
    Warn("One");
    Wait(5.2);
    Http.Answer({.End = HttpEnd::Error, .Problem = "no route"});
    EXPECT_THAT(FileLines().back(), HasSubstr("DatadogLogWriter send log error: no route"));
    Warn("Another");
    Wait(5.2);
    Http.Answer(403, "Who are you?");
    EXPECT_THAT(FileLines().back(), HasSubstr("DatadogLogWriter send log error: HTTP status 403"));
    std::filesystem::remove(Folder.Path / "log.txt");
    // A folder of that name makes writing the file fail.
    std::filesystem::create_directory(Folder.Path / "log.txt");
    Warn("Two");
    Warn("Three");
    std::filesystem::remove(Folder.Path / "log.txt");
    Warn("Four");
    EXPECT_EQ(FileLines().size(), 1u);
    Wait(0.01);
    EXPECT_THAT(Data.Read(DatadogLogWriter::FILE_NAME).value(),
                AllOf(HasSubstr("Two"), HasSubstr("Three"), HasSubstr("Four")));
}

TEST_F(BugReporterTest, TheLogFileIsReplacedAfterThreeDays) {
    ManualClock clock;
    const DateTime began = clock.Now;
    const auto isKeptAfter = [&](TimeSpan age) {
        clock.Now = began + age;
        FileLogWriter{Data};
        return !FileLines().empty();
    };
    Warn("old");
    clock.Now = began + TimeSpan::Days(2);
    Warn("newer");
    EXPECT_TRUE(isKeptAfter(TimeSpan::Days(3) - TimeSpan::Minutes(1)));
    EXPECT_FALSE(isKeptAfter(TimeSpan::Days(3)));
    clock.Now = began;
    Warn("from a clock that was a year ahead");
    EXPECT_FALSE(isKeptAfter(-TimeSpan::Days(365)));
    for (const char* const first : {"", R"({"date":"2026-01-0)", "12:00 It begins"}) {
        Folder.Write("log.txt", std::string(first) + "\n{}\n");
        EXPECT_FALSE(isKeptAfter({})) << "the file's age is unknown: " << first;
    }
    std::filesystem::create_directories(Data.Folder() / "log.txt" / "no file");
    EXPECT_NO_THROW(FileLogWriter{Data}) << "the game would not start";
}

}  // namespace
}  // namespace kestrova::platform
