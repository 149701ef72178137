#pragma once

#include "foundation/date_time.h"

#include <functional>

namespace kestrova {

using TimeProvider = std::function<DateTime()>;

/// The device's clock; nobody else asks the system for the time of day.
DateTime UtcNow();
/// Puts another clock in its place, and gives back the one that was there; none is the device's own.
TimeProvider SetDeviceClock(TimeProvider clock);

/// A clock that a test moves by hand, while it lives.
struct HeldClock {
    explicit HeldClock(DateTime now = DateTime::Of(2026, 1, 1))
        : Now(now), before_(SetDeviceClock([this] { return Now; })) {}
    HeldClock(const HeldClock&) = delete;
    HeldClock& operator=(const HeldClock&) = delete;
    ~HeldClock() { SetDeviceClock(std::move(before_)); }

    DateTime Now;

private:
    TimeProvider before_;
};

}  // namespace kestrova
