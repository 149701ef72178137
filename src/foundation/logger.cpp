#include "foundation/logger.h"

#include "foundation/assets.h"
#include "foundation/device_clock.h"
#include "foundation/json/json.h"
#include "foundation/json/register_record.h"

#include <fmt/format.h>

#include <mutex>

namespace kestrova {

inline constexpr RecordSpaceName LogSpace{"Lumbrook.Kestrova.Logging", "Lumbrook.Kestrova"};
REGISTER_RECORD_IN(LogSpace, LogGroup)
REGISTER_RECORD_IN(LogSpace, LoggerConfiguration)

namespace {

LoggerConfiguration Load() {
    try {
        return FromJson<LoggerConfiguration>(Assets::Read("configuration/LoggerConfiguration.json"));
    } catch (const std::exception& error) {
        EngineLog::Write(LogKind::Error,
                         fmt::format("Error loading logger configuration: {}.", error.what()));
        return {};
    }
}

struct Current {
    std::mutex Guard;
    std::once_flag IsLoaded;
    LoggerConfiguration Configuration;
};
Current& TheCurrent() {
    static Current current;
    // If the file is damaged, Load writes to the log, which calls this function again. The inner call returns the
    // defaults.
    thread_local bool isLoading = false;
    if (!std::exchange(isLoading, true)) {
        std::call_once(current.IsLoaded, [] { current.Configuration = Load(); });
        isLoading = false;
    }
    return current;
}

LogLevel MinLevel() {
    const std::lock_guard lock(TheCurrent().Guard);
    return TheCurrent().Configuration.MinDebugLevel;
}

bool IsSame(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, [](char x, char y) { return std::toupper(x) == std::toupper(y); });
}

}  // namespace

LogLevel ParseLogLevel(std::string_view name) {
    if (const auto level = FindEnum<LogLevel>(name)) return *level;
    throw ArgumentError("Requested value '" + std::string(name) + "' was not found.");
}

LogLevel ToLogLevel(LogKind kind) {
    if (kind == LogKind::Log) return LogLevel::Info;
    return kind == LogKind::Warning ? LogLevel::Warnings : LogLevel::Errors;
}

void LoggerConfiguration::UpdateLogGroups(const std::vector<std::string>& newLogGroups) {
    const auto isListed = [&](std::string_view name) {
        return std::ranges::any_of(newLogGroups, [&](const std::string& each) { return IsSame(each, name); });
    };
    const bool all = isListed(ALL_GROUPS);
    for (LogGroup& group : LogGroups) group.IsActive = all || isListed(group.Name);
}

LoggerConfiguration Logger::Configuration() {
    const std::lock_guard lock(TheCurrent().Guard);
    return TheCurrent().Configuration;
}

void Logger::Configure(kestrova::LoggerConfiguration configuration) {
    const std::lock_guard lock(TheCurrent().Guard);
    TheCurrent().Configuration = std::move(configuration);
}

void Logger::Log(std::string_view message, std::string_view debugGroup) {
    if (MinLevel() == LogLevel::Info && IsGroupActive(debugGroup))
        EngineLog::Write(LogKind::Log, FullLogMessage(message, debugGroup));
}

void Logger::LogWarning(std::string_view message, std::string_view debugGroup) {
    if (MinLevel() <= LogLevel::Warnings)
        EngineLog::Write(LogKind::Warning, FullLogMessage(message, debugGroup));
}

void Logger::LogError(std::string_view message, std::string_view debugGroup) {
    if (MinLevel() <= LogLevel::Errors) EngineLog::Write(LogKind::Error, FullLogMessage(message, debugGroup));
}

bool Logger::IsGroupActive(std::string_view debugGroup) {
    {
        const std::lock_guard lock(TheCurrent().Guard);
        for (const LogGroup& group : TheCurrent().Configuration.LogGroups)
            if (group.Name == debugGroup) return group.IsActive;
    }
    EngineLog::Write(LogKind::Warning,
                     fmt::format("Group '{}' was not found. Please add the group to the debug "
                                 "configuration or use default group.",
                                 debugGroup));
    return true;
}

std::string Logger::FullLogMessage(std::string_view message, std::string_view debugGroup) {
    const DateTime::Parts now = UtcNow().ToLocal().Split();
    return fmt::format("[{:02}:{:02}:{:02}] [{}] {}", now.Hour, now.Minute, now.Second, debugGroup, message);
}

}  // namespace kestrova
