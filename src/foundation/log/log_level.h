#pragma once

#include "foundation/engine_log.h"
#include "foundation/enum.h"

namespace kestrova {

/// The least severe level that the log writes.
ENUM(LogLevel, Info, Warnings, Errors, Off)

LogLevel ParseLogLevel(std::string_view name);  // throws ArgumentError for an unknown name
LogLevel ToLogLevel(LogKind kind);
/// Whether lines of level `toCheck` are written if the log's setting is `minimum`.
constexpr bool IsGreaterThenOrEqual(LogLevel toCheck, LogLevel minimum) {
    if (minimum == LogLevel::Info) return true;
    return toCheck >= minimum && minimum < LogLevel::Off;
}

}  // namespace kestrova
