#include "platform/log/file_log_writer.h"

#include "foundation/constants.h"
#include "foundation/device_clock.h"
#include "foundation/json/json.h"

#include <fstream>

namespace kestrova::platform {

FileLogWriter::FileLogWriter(const Files& files) : files_(files) { TryDeleteLogFile(); }

/// Deletes the log file if it is too old. Its age is read from the first line, because some file systems don't store
/// the creation time. A file without a readable date counts as old.
void FileLogWriter::TryDeleteLogFile() const {
    constexpr std::string_view before = R"({"date":")";
    char date[] = "2026-03-02T12:00:00.0000000Z";
    std::ifstream file(files_.Folder() / Constants::Common::LOG_FILE_NAME);
    if (!file) return;
    file.ignore(before.size()).get(date, sizeof date);
    DateTime began;
    Parse(date, began);
    const TimeSpan age = UtcNow() - began;
    // The absolute value: a date far in the future, from a wrong clock, must not keep the file for years.
    if (std::max(age, -age) < DaysToExpire) return;
    try {
        files_.Delete(Constants::Common::LOG_FILE_NAME);
    } catch (const InputOutputError&) {}  // the game works without deleting it
}

void FileLogWriter::WriteLog(const LogObject& logObject) {
    if (!filter_(logObject)) return;
    try {
        files_.Append(Constants::Common::LOG_FILE_NAME, ToJson(logObject.Data) + "\n");
        hasFailed_ = false;
    } catch (const InputOutputError&) {
        // Report only the first error: the report is written here, too
        if (!std::exchange(hasFailed_, true)) throw;
    }
}

}  // namespace kestrova::platform
