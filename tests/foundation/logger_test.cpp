#include "foundation/logger.h"

#include "foundation/assets.h"
#include "foundation/device_clock.h"
#include "foundation/json/json.h"
#include "tests/temp_folder.h"

#include <gmock/gmock.h>

#include <unistd.h>

namespace kestrova {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class LoggerTest : public testing::Test {
protected:
    LoggerTest() {
        EngineLog::SetCapture([this](std::string_view message, std::string_view, LogKind kind) {
            Lines.push_back(std::to_string(int(kind)) + std::string(message));
        });
    }
    ~LoggerTest() override {
        EngineLog::SetCapture({});
        Logger::Configure(before_);
    }
    void Use(LogLevel level, bool isUiActive = true) {
        LoggerConfiguration configuration;
        configuration.MinDebugLevel = level;
        configuration.LogGroups = {{.Name = "UI", .IsActive = isUiActive}};
        Logger::Configure(configuration);
        Lines.clear();
    }
    std::vector<std::string> Lines;

private:
    LoggerConfiguration before_ = Logger::Configuration();
};

TEST_F(LoggerTest, WritesMessagesFromItsLevelOn) {
    for (const auto& [level, count] : {std::pair(LogLevel::Info, 3u),
                                       {LogLevel::Warnings, 2u},
                                       {LogLevel::Errors, 1u},
                                       {LogLevel::Off, 0u}}) {
        Use(level);
        Logger::Log("a", "UI"), Logger::LogWarning("b", "UI"), Logger::LogError("c", "UI");
        EXPECT_EQ(Lines.size(), count) << EnumName(level);
    }
    Use(LogLevel::Info, false);
    Logger::Log("a", "UI"), Logger::LogWarning("b", "UI");
    EXPECT_THAT(Lines, ElementsAre(HasSubstr("[UI] b")));
}

TEST_F(LoggerTest, AnUnknownGroupIsReportedAndItsMessagesWritten) {
    Use(LogLevel::Info);
    Logger::Log("Hello", "ui");
    EXPECT_THAT(Lines, ElementsAre(HasSubstr("Group 'ui' was not found."), HasSubstr("] [ui] Hello")));
}

TEST_F(LoggerTest, TheServersListReplacesAllGroups) {
    LoggerConfiguration configuration;
    configuration.LogGroups = {{.Name = "UI", .IsActive = true}, {.Name = "FARM"}};
    const auto active = [&](const std::vector<std::string>& names) {
        configuration.UpdateLogGroups(names);
        return std::pair(configuration.LogGroups[0].IsActive, configuration.LogGroups[1].IsActive);
    };
    EXPECT_EQ(active({"farm"}), std::pair(false, true));
    EXPECT_EQ(active({"all"}), std::pair(true, true));
    EXPECT_EQ(active({}), std::pair(false, false));
}

TEST_F(LoggerTest, EveryGroupOfTheGameIsConfigured) {
    Lines.clear();
    for (const char* group : {DebugGroup::NETWORKING, DebugGroup::REST_CLIENT, DebugGroup::UNGROUPED})
        Logger::IsGroupActive(group);
    EXPECT_TRUE(Lines.empty());
}

/// Logs the first line of a program, with a log handler that logs a line itself.
void LogWithADamagedConfiguration(const TempFolder& assets) {
    alarm(20);  // seconds; ends the program if the logger waits for itself
    assets.Write("configuration/LoggerConfiguration.json", "{");
    Assets::Folders().insert(Assets::Folders().begin(), assets.Path);
    bool hasAsked = false;
    EngineLog::SetCapture([&](std::string_view message, std::string_view, LogKind) {
        if (!std::exchange(hasAsked, true)) Logger::Log("Who plays?", DebugGroup::DEVICE_IDENTITY);
        std::fprintf(stderr, "%s\n", std::string(message).c_str());
    });
    Logger::Log("Hello");
    std::filesystem::remove_all(assets.Path);
    std::exit(0);
}

TEST(LoggerDeathTest, ADamagedConfigurationIsReportedAndReplacedByDefaults) {
    // Runs in a new process, where nothing has been logged yet.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const TempFolder assets;
    EXPECT_EXIT(LogWithADamagedConfiguration(assets), testing::ExitedWithCode(0),
                "Error loading logger configuration(.|\n)*\\[UNGROUPED\\] Hello");
}

}  // namespace
}  // namespace kestrova
