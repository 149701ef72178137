#include "platform/log/file_log_writer.h"

#include "foundation/constants.h"
#include "foundation/device_clock.h"
#include "foundation/json/json.h"

namespace kestrova::platform {

FileLogWriter::FileLogWriter(const Files& files) : files_(files) { TryDeleteLogFile(); }

void FileLogWriter::TryDeleteLogFile() const {
    const std::optional<DateTime> created = files_.CreatedAt(Constants::Common::LOG_FILE_NAME);
    if (created && UtcNow() - *created >= DaysToExpire) files_.Delete(Constants::Common::LOG_FILE_NAME);
}

void FileLogWriter::WriteLog(const LogObject& logObject) {
    if (!filter_(logObject)) return;
    try {
        files_.Append(Constants::Common::LOG_FILE_NAME, ToJson(logObject.Data) + "\n");
        hasFailed_ = false;
    } catch (const InputOutputError&) {
        if (!std::exchange(hasFailed_, true)) throw;  // said once: the line about it comes here, too
    }
}

}  // namespace kestrova::platform
