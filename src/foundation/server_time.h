#pragma once

#include "foundation/device_clock.h"

namespace kestrova {

/// The server's clock: the device's clock plus a difference that each answer of the server corrects.
class ServerTime {
public:
    static DateTime UtcNow() { return kestrova::UtcNow() + delta_; }
    static DateTime ConvertToServerTime(DateTime clientTime) { return clientTime + delta_; }
    static TimeSpan GetServerRemainingTime(TimeSpan clientRemaining) { return clientRemaining - delta_; }
    static TimeSpan GetClientRemainingTime(TimeSpan serverRemaining) { return serverRemaining + delta_; }
    /// `serverNow` is from the answer, `roundTrip` the time since the request was sent. The server's time is now between
    /// `serverNow` and `serverNow + roundTrip`. Within these limits nothing changes, so that slow answers don't make timers
    /// jump.
    static void UpdateServerDeltaTime(DateTime serverNow, TimeSpan roundTrip) {
        const DateTime now = std::clamp(UtcNow(), serverNow, serverNow + std::max(roundTrip, TimeSpan()));
        delta_ = now - kestrova::UtcNow();
    }

private:
    static inline TimeSpan delta_;
};

}  // namespace kestrova
