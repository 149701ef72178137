#pragma once

#include "foundation/date_time.h"
#include "foundation/json/record.h"
#include "foundation/json/value.h"
#include "foundation/log/log_level.h"

namespace kestrova::platform {

/// A line of the log with facts about the player, the device and the moment, in the order in which they are written.
struct LogObject {
    RECORD(LogObject)
    FIELD((Dictionary<std::string, Value>), Data)

    LogObject() = default;
    LogObject(DateTime timestamp, LogLevel level, const std::string& message);

    void AddDataObject(const std::string& key, Value value) { Data.Add(key, std::move(value)); }
    std::string Text(const std::string& key) const;  // empty if the key is missing
    LogLevel Level() const { return ParseLogLevel(Text("status")); }
    std::string Message() const { return Text("message"); }
    std::string GetClientVersion() const { return Text("clientVersion"); }
};

/// Whether a writer writes the line.
using LogObjectFilter = std::function<bool(const LogObject&)>;
LogObjectFilter LevelLogFilter(LogLevel minLogLevel);
LogObjectFilter ClientVersionLogFilter(std::vector<std::string> supportedClientVersions);
/// Rejects lines that contain one of the texts. A part in brackets at a text's beginning is optional.
LogObjectFilter MessageLogFilter(std::vector<std::string> messagesToFilter);

class ILogWriter {
public:
    virtual ~ILogWriter() = default;
    virtual void SetConfiguration(LogLevel minLogLevel) = 0;
    virtual void WriteLog(const LogObject& logObject) = 0;
};

}  // namespace kestrova::platform
