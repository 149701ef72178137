#pragma once

#include "engine/singleton.h"

namespace kestrova::scene {

/// Limits the flashes of all weapons and explosions, in films and battles: more than three a second can cause seizures.
/// So they begin together, and then pause.
class Flashes : public LazyPersistentSingleton<Flashes> {
public:
    /// Whether a flash may begin now.
    bool MayBegin() {
        constexpr double together = 0.05, interval = 0.35;  // real time, whatever a battle's speed
        const double now = GameClock().RealNow;
        if (now - lastBegan_ >= interval) lastBegan_ = now;
        return now - lastBegan_ <= together;
    }

private:
    double lastBegan_ = -1;  // when the last flashes began together, in seconds of real time
};

}  // namespace kestrova::scene
