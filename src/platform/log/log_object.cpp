#include "platform/log/log_object.h"

#include "foundation/json/register_record.h"
#include "platform/log/bug_reporter.h"

namespace kestrova::platform {

REGISTER_RECORD_IN(RecordSpaceName("Lumbrook.Kestrova.Logging", "Lumbrook.Kestrova"), LogObject)

LogObject::LogObject(DateTime timestamp, LogLevel level, const std::string& message) {
    AddDataObject("date", ToText(timestamp));
    AddDataObject("status", EnumName(level));
    AddDataObject("message", message);
}

std::string LogObject::Text(const std::string& key) const {
    const Value* const value = Data.Find(key);
    return value ? value->To<std::string>() : "";
}

LogObjectFilter LevelLogFilter(LogLevel minLogLevel) {
    return [minLogLevel](const LogObject& log) { return IsGreaterThenOrEqual(log.Level(), minLogLevel); };
}

LogObjectFilter ClientVersionLogFilter(std::vector<std::string> supportedClientVersions) {
    return [versions = std::move(supportedClientVersions)](const LogObject& log) {
        return std::ranges::count(versions, log.GetClientVersion()) > 0;
    };
}

LogObjectFilter MessageLogFilter(std::vector<std::string> messagesToFilter) {
    // A logged message has lost its first part in brackets, which became its group. So also compare without it.
    const std::vector<std::string> whole = messagesToFilter;
    for (const std::string& each : whole) messagesToFilter.push_back(BugReporter::RemoveFirstBrackets(each));
    return [texts = std::move(messagesToFilter)](const LogObject& log) {
        const std::string message = log.Message();
        return std::ranges::none_of(
            texts, [&](const std::string& each) { return message.find(each) != message.npos; });
    };
}

}  // namespace kestrova::platform
