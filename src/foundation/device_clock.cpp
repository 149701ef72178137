#include "foundation/device_clock.h"

#include <chrono>
#include <ctime>

namespace kestrova {

static TimeProvider deviceClock;

using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;

/// Since the device was switched on, its sleep included. Nobody can set this.
static TimeSpan Uptime() {
    timespec passed{};
    clock_gettime(CLOCK_BOOTTIME, &passed);
    const auto all = std::chrono::seconds(passed.tv_sec) + std::chrono::nanoseconds(passed.tv_nsec);
    return {std::chrono::duration_cast<Ticks>(all).count()};
}

DateTime UtcNow() {
    if (deviceClock) return deviceClock();
    // Whoever sets his clock while he plays changes no timer, and no price that hangs on one.
    static const DateTime switchedOn = [] {
        const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
        return DateTime{DateTime::UnixEpoch + std::chrono::duration_cast<Ticks>(sinceEpoch).count()} -
               Uptime();
    }();
    return switchedOn + Uptime();
}

TimeProvider SetDeviceClock(TimeProvider clock) { return std::exchange(deviceClock, std::move(clock)); }

}  // namespace kestrova
