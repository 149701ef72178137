#pragma once

#include "foundation/device_clock.h"

namespace kestrova {

/// The device's clock, put right by what the server says with every answer.
class ServerTime {
public:
    static DateTime UtcNow() { return kestrova::UtcNow() + delta_; }
    static DateTime ConvertToServerTime(DateTime clientTime) { return clientTime + delta_; }
    static TimeSpan GetServerRemainingTime(TimeSpan clientRemaining) { return clientRemaining - delta_; }
    static TimeSpan GetClientRemainingTime(TimeSpan serverRemaining) { return serverRemaining + delta_; }
    /// `roundTrip`: from sending the request to its answer. It is later there by now, but by how much of the way nobody
    /// knows. A clock that agrees with that is left alone: else timers would jump with each late answer.
    static void UpdateServerDeltaTime(DateTime serverNow, TimeSpan roundTrip) {
        const DateTime now = std::clamp(UtcNow(), serverNow, serverNow + std::max(roundTrip, TimeSpan()));
        delta_ = now - kestrova::UtcNow();
    }

private:
    static inline TimeSpan delta_;
};

}  // namespace kestrova
