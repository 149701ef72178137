#pragma once

#include "foundation/date_time.h"
#include "foundation/dictionary.h"
#include "foundation/json/record.h"

#include <optional>
#include <string>
#include <vector>

namespace kestrova::networking {

/// The log settings for this client.
struct LoggerData {
    RECORD(LoggerData)
    FIELD(std::string, FileLoggerLevelMin)  // names of LogLevel
    FIELD(std::string, RemoteLoggerLevelMin)
    FIELD(bool, CanSendLogReports)
    /// The groups to activate; all others are deactivated. If the list is missing, nothing changes.
    FIELD(std::optional<std::vector<std::string>>, LoggerGroups)
};

/// The answer of the discovery service: the game server's address and settings.
struct ServerUrlData {
    RECORD(ServerUrlData)
    FIELD(std::string, Uri)
    FIELD(bool, IsProduction)
    FIELD(std::int64_t, CompressRequestContentSizeThreshold)
    FIELD(Ref<LoggerData>, LoggingData)
    FIELD((Dictionary<std::string, std::string>), GameFeatureKeys)
    FIELD(std::string, AnalyticsTag)
    FIELD(std::string, ServerName)
    FIELD(bool, Maintenance)
    FIELD(DateTime, MaintenanceFinishUtcTime)
};

}  // namespace kestrova::networking
