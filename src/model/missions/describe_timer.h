#pragma once

#include "foundation/timers/runnable.h"

#include <string>

namespace kestrova::model {

/// For the log: whether it runs, whether it is over, and what is left of it.
std::string DescribeTimer(const CountdownTimer& timer);

}  // namespace kestrova::model
