#include "model/missions/describe_timer.h"

#include "foundation/format.h"

namespace kestrova::model {

std::string DescribeTimer(const CountdownTimer& timer) {
    return Format("'IsStarted: {0}, IsCompleted: {1}, RemainingTime {2}'", timer.Timer().IsStarted(),
                  timer.Timer().IsCompleted(), timer.TimeRemaining());
}

}  // namespace kestrova::model
