#pragma once

#include <chrono>

namespace kestrova {

/// The time since the device was switched on. Unlike std::chrono::steady_clock, it includes the time in which the device
/// was asleep. Unlike the wall clock, the player can't change it.
struct UptimeClock {
    using duration = std::chrono::nanoseconds;
    using rep = duration::rep;
    using period = duration::period;
    using time_point = std::chrono::time_point<UptimeClock>;
    static constexpr bool is_steady = true;
    static time_point now();
};

}  // namespace kestrova
