#pragma once

#include "platform/log/log_object.h"

#include <memory>

namespace kestrova::platform {

/// Turns every line of the engine's log into a record with the facts of this moment, and offers it to all writers.
class BugReporter {
public:
    /// What a line cannot know by itself.
    struct Facts {
        std::string DeviceId, PlayerId = "N/A", PlayerName = "N/A", ClientVersion, DeviceModel, EngineVersion,
                              Scene;
    };

    explicit BugReporter(std::function<Facts()> facts);
    BugReporter(const BugReporter&) = delete;
    BugReporter& operator=(const BugReporter&) = delete;
    ~BugReporter();

    void AddLocalWriter(std::unique_ptr<ILogWriter> writer) { localWriters_.push_back(std::move(writer)); }
    void AddRemoteWriter(std::unique_ptr<ILogWriter> writer) { remoteWriters_.push_back(std::move(writer)); }
    void ConfigureLocalLogging(LogLevel minLogLevel);
    void ConfigureRemoteLogging(LogLevel minLogLevel);

    /// "[12:00:01] [UI] Popup shown" without its first part in brackets.
    static std::string RemoveFirstBrackets(const std::string& message);
    static std::string GetFirstBracketsText(const std::string& message);

private:
    void LogHandler(const std::string& message, std::string_view stackTrace, LogKind kind);
    void ReportLog(const LogObject& logObject);

    std::function<Facts()> facts_;
    std::vector<std::unique_ptr<ILogWriter>> localWriters_, remoteWriters_;
    bool isBusy_ = false;
};

}  // namespace kestrova::platform
