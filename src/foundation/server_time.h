#pragma once

#include "foundation/device_clock.h"

namespace kestrova {

/// The server's clock, calculated as the device's clock plus a difference. Each answer of the server corrects the
/// difference.
class ServerTime {
public:
    static DateTime UtcNow() { return kestrova::UtcNow() + delta_; }
    static DateTime ConvertToServerTime(DateTime clientTime) { return clientTime + delta_; }
    static TimeSpan GetServerRemainingTime(TimeSpan clientRemaining) { return clientRemaining - delta_; }
    static TimeSpan GetClientRemainingTime(TimeSpan serverRemaining) { return serverRemaining + delta_; }
    /// Corrects the clock. `serverNow` is the time in the server's answer, `roundTrip` the time since the request was
    /// sent. So the server's clock must now show a time between `serverNow` and `serverNow + roundTrip`. If UtcNow is
    /// already within these limits, it is not changed, so that slow answers don't make timers jump.
    static void UpdateServerDeltaTime(DateTime serverNow, TimeSpan roundTrip) {
        const DateTime now = std::clamp(UtcNow(), serverNow, serverNow + std::max(roundTrip, TimeSpan()));
        delta_ = now - kestrova::UtcNow();
    }

private:
    static inline TimeSpan delta_;
};

}  // namespace kestrova
