#pragma once

#include "foundation/format.h"
#include "foundation/logger.h"

namespace kestrova {

/// Formats and logs a line only if its group is active. For frequent lines of groups that are mostly off.
template <class... Args>
void LogIfGroupActive(const char* group, std::string_view pattern, const Args&... arguments) {
    if (Logger::IsGroupActive(group)) Logger::Log(Format(pattern, arguments...), group);
}

}  // namespace kestrova
