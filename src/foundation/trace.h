#pragma once

#include "foundation/format.h"
#include "foundation/logger.h"

namespace kestrova {

/// Logs a line, but formats it only if its group is active. For frequent lines in groups that are mostly switched off.
template <class... Args>
void LogIfGroupActive(const char* group, std::string_view pattern, const Args&... arguments) {
    if (Logger::IsGroupActive(group)) Logger::Log(Format(pattern, arguments...), group);
}

}  // namespace kestrova
