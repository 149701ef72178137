#pragma once

#include "engine/singleton.h"

namespace kestrova::battle {

/// The pace of a battle: the player may hurry it, and great moments slow it down.
class TimeScaleController : public LazyPersistentSingleton<TimeScaleController> {
public:
    void SetSpeedUpMultiplier(float factor);
    void ResetSpeedUpMultiplier() { SetSpeedUpMultiplier(1); }
    /// Down to that share of the pace and back. Seconds of real time.
    void PlaySlowMotionPeriod(float share, float slowDown, float hold, float speedUp);
    void StopSlowMotion();
    bool IsInSlowMotion() const { return slowMotion_.IsRunning(); }

private:
    Routine SlowMotion(float share, float slowDown, float hold, float speedUp);
    static Routine Ramp(float from, float to, float seconds);

    float pace_ = 1;  // without slow motion
    RoutineHandle slowMotion_;
};

}  // namespace kestrova::battle
