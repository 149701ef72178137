#pragma once

#include "platform/log/log_object.h"

#include <memory>

namespace kestrova::platform {

/// Converts each line of the engine's log to a LogObject with facts about the player and the device, and passes it to
/// all writers.
class BugReporter {
public:
    /// Facts about the player and the device to add to each line.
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

    /// Removes the first part in brackets: "[12:00:01] [UI] Popup shown" becomes "[UI] Popup shown".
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
