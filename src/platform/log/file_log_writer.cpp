#include "platform/log/file_log_writer.h"

#include "foundation/constants.h"
#include "foundation/device_clock.h"
#include "foundation/json/json.h"

#include <fstream>

namespace kestrova::platform {

FileLogWriter::FileLogWriter(const Files& files) : files_(files) { TryDeleteLogFile(); }

/// Its first line tells when it began; not every file system does. Where it tells nothing, the file is as good as old.
void FileLogWriter::TryDeleteLogFile() const {
    constexpr std::string_view before = R"({"date":")";
    char date[] = "2026-03-02T12:00:00.0000000Z";
    std::ifstream file(files_.Folder() / Constants::Common::LOG_FILE_NAME);
    if (!file) return;
    file.ignore(before.size()).get(date, sizeof date);
    DateTime began;
    Parse(date, began);
    const TimeSpan age = UtcNow() - began;
    // A clock that was far ahead then would keep the file for as long.
    if (std::max(age, -age) < DaysToExpire) return;
    try {
        files_.Delete(Constants::Common::LOG_FILE_NAME);
    } catch (const InputOutputError&) {}  // whoever may not do that can play all the same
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
