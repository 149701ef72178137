#pragma once

#include "foundation/json/record.h"
#include "foundation/log/log_level.h"

#include <string>
#include <vector>

namespace kestrova {

/// The groups of log lines. Each can be switched off in LoggerConfiguration.
namespace DebugGroup {
inline constexpr const char *CONFIGURATION = "CONFIGURATION", *EMULATORS = "EMULATORS",
                            *NETWORKING = "NETWORKING", *UI = "UI", *BATTLE = "BATTLE",
                            *BULLET_LAUNCHER = "BULLET_LAUNCHER", *SIMULATION = "SIMULATION",
                            *CONTROLLERS = "CONTROLLERS", *SCHEDULER = "SCHEDULER", *SKILLS = "SKILLS",
                            *POSTPROCESSOR = "POSTPROCESSOR", *PUSH_NOTIFICATIONS = "PUSH_NOTIFICATIONS",
                            *ASYNCHRONOUS_BATTLE = "ASYNCHRONOUS_BATTLE", *UI_SCALER = "UI_SCALER",
                            *ACTIONS_INITIALIZATION = "ACTIONS_INITIALIZATION",
                            *ACTIONS_EXECUTION = "ACTIONS_EXECUTION", *EFFECTS = "EFFECTS",
                            *MECANIM = "MECANIM", *MILITARY_BASE_NAVIGATION = "MILITARY_BASE_NAVIGATION",
                            *MILITARY_BASE = "MILITARY_BASE", *TORTURE_ROOM = "TORTURE_ROOM",
                            *PURCHASE = "PURCHASE", *FLURRY = "FLURRY", *ANALYTIC_SYSTEM = "ANALYTIC_SYSTEM",
                            *TUTORIAL = "TUTORIAL", *CAMERA = "CAMERA", *FARM = "FARM", *SOCIAL = "SOCIAL",
                            *ADVERTISEMENT = "ADVERTISEMENT", *DEVICE_IDENTITY = "DEVICE_IDENTITY",
                            *ANDROID_STARTUP = "ANDROID_STARTUP", *REST_CLIENT = "REST_CLIENT",
                            *BASE_OPERATION = "BASE_OPERATION", *UNGROUPED = "UNGROUPED";
}  // namespace DebugGroup

struct LogGroup {
    RECORD(LogGroup)
    FIELD(std::string, Name)
    FIELD(bool, IsActive)
};

/// The log's settings. They are read from assets/configuration/LoggerConfiguration.json. Later the server's settings
/// replace them.
struct LoggerConfiguration {
    RECORD(LoggerConfiguration)
    FIELD(LogLevel, MinDebugLevel)
    FIELD(std::vector<LogGroup>, LogGroups, {.Name = DebugGroup::UNGROUPED, .IsActive = true})

    static constexpr const char* ALL_GROUPS = "ALL";
    /// Enables these groups and disables all others.
    void UpdateLogGroups(const std::vector<std::string>& newLogGroups);
};

/// Writes the game's log: "[12:00:01] [UI] Popup shown". Never log tokens, keys, receipts or signatures. Any thread may
/// call it. Don't reword existing lines, not even misspelt ones: support searches for them.
class Logger {
public:
    static void Log(std::string_view message, std::string_view debugGroup = DebugGroup::UNGROUPED);
    // Warnings and errors are written even if their group is switched off.
    static void LogWarning(std::string_view message, std::string_view debugGroup = DebugGroup::UNGROUPED);
    static void LogError(std::string_view message, std::string_view debugGroup = DebugGroup::UNGROUPED);

    static bool IsGroupActive(std::string_view debugGroup);
    static std::string FullLogMessage(std::string_view message, std::string_view debugGroup);

    /// A copy of the settings. The file is read on first use.
    static kestrova::LoggerConfiguration Configuration();
    static void Configure(kestrova::LoggerConfiguration configuration);
};

}  // namespace kestrova
