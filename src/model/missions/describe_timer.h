#pragma once

#include "foundation/timers/runnable.h"

#include <string>

namespace kestrova::model {

/// Describes a timer's state and remaining time for the log.
std::string DescribeTimer(const CountdownTimer& timer);

}  // namespace kestrova::model
