#pragma once

#include "foundation/date_time.h"

#include <functional>

namespace kestrova {

using TimeProvider = std::function<DateTime()>;

/// The present time by the device's clock. The only function that may read the system's time of day.
DateTime UtcNow();
/// Replaces the clock behind UtcNow and returns the previous one. An empty provider restores the device's clock.
TimeProvider SetDeviceClock(TimeProvider clock);

/// Replaces the clock during its lifetime by one that only the test moves.
struct ManualClock {
    explicit ManualClock(DateTime now = DateTime::Of(2026, 1, 1))
        : Now(now), before_(SetDeviceClock([this] { return Now; })) {}
    ManualClock(const ManualClock&) = delete;
    ManualClock& operator=(const ManualClock&) = delete;
    ~ManualClock() { SetDeviceClock(std::move(before_)); }

    DateTime Now;

private:
    TimeProvider before_;
};

}  // namespace kestrova
