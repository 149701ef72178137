#pragma once

#include "foundation/engine_log.h"
#include "foundation/enum.h"

namespace kestrova {

/// What a log writes: from this level on.
ENUM(LogLevel, Info, Warnings, Errors, Off)

LogLevel ParseLogLevel(std::string_view name);  // any other text: ArgumentError
LogLevel ToLogLevel(LogKind kind);
/// A line of level `toCheck` passes when everything from `minimum` on is written.
constexpr bool IsGreaterThenOrEqual(LogLevel toCheck, LogLevel minimum) {
    if (minimum == LogLevel::Info) return true;
    return toCheck >= minimum && minimum < LogLevel::Off;
}

}  // namespace kestrova
