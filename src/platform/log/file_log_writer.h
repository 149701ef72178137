#pragma once

#include "platform/files.h"
#include "platform/log/log_object.h"

namespace kestrova::platform {

/// Writes each line of the log to a file, as a line of JSON. A file that is at least three days old is deleted at the
/// start.
class FileLogWriter : public ILogWriter {
public:
    static constexpr TimeSpan DaysToExpire = TimeSpan::Days(3);

    explicit FileLogWriter(const Files& files);
    void SetConfiguration(LogLevel minLogLevel) override { filter_ = LevelLogFilter(minLogLevel); }
    void WriteLog(const LogObject& logObject) override;

private:
    void TryDeleteLogFile() const;

    const Files& files_;
    LogObjectFilter filter_ = LevelLogFilter(LogLevel::Info);
    bool hasFailed_ = false;
};

}  // namespace kestrova::platform
