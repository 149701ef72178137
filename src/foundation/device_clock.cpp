#include "foundation/device_clock.h"

#include <chrono>

namespace kestrova {

static TimeProvider deviceClock;

DateTime UtcNow() {
    if (deviceClock) return deviceClock();
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::TicksPerSecond>>;
    const auto sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
    return {DateTime::UnixEpoch + std::chrono::duration_cast<Ticks>(sinceEpoch).count()};
}

void SetDeviceClock(TimeProvider clock) { deviceClock = std::move(clock); }

}  // namespace kestrova
