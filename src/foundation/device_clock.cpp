#include "foundation/device_clock.h"

#include "foundation/uptime_clock.h"

#include <chrono>
#include <ctime>

namespace kestrova {

static TimeProvider deviceClock;

using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;

UptimeClock::time_point UptimeClock::now() {
    timespec passed{};
    clock_gettime(CLOCK_BOOTTIME, &passed);
    return time_point(std::chrono::seconds(passed.tv_sec) + std::chrono::nanoseconds(passed.tv_nsec));
}

static TimeSpan Uptime() {
    return {std::chrono::duration_cast<Ticks>(UptimeClock::now().time_since_epoch()).count()};
}

DateTime UtcNow() {
    if (deviceClock) return deviceClock();
    // Read the wall clock only once: a player who changes it during the game must not speed up any timer.
    static const DateTime switchedOn = [] {
        const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
        return DateTime{DateTime::UnixEpoch + std::chrono::duration_cast<Ticks>(sinceEpoch).count()} -
               Uptime();
    }();
    return switchedOn + Uptime();
}

TimeProvider SetDeviceClock(TimeProvider clock) { return std::exchange(deviceClock, std::move(clock)); }

}  // namespace kestrova
