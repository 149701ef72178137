#pragma once

#include "foundation/format.h"
#include "foundation/logger.h"

namespace kestrova {

/// For groups that are mostly off: a line that nobody reads is not put together.
template <class... Args>
void TraceIn(const char* group, std::string_view pattern, const Args&... arguments) {
    if (Logger::IsGroupActive(group)) Logger::Log(Format(pattern, arguments...), group);
}

}  // namespace kestrova
