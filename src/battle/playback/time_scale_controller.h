#pragma once

#include "engine/singleton.h"

namespace kestrova::battle {

/// The speed of the game clock in a battle: the player can speed it up, and critical hits play in slow motion.
class TimeScaleController : public LazyPersistentSingleton<TimeScaleController> {
public:
    void SetSpeedUpMultiplier(float factor);
    void ResetSpeedUpMultiplier() { SetSpeedUpMultiplier(1); }
    /// Slows down to `share` of the current speed and back. The other parameters are seconds of real time.
    void PlaySlowMotionPeriod(float share, float slowDown, float hold, float speedUp);
    void StopSlowMotion();
    bool IsInSlowMotion() const { return slowMotion_.IsRunning(); }

private:
    Routine SlowMotion(float share, float slowDown, float hold, float speedUp);
    static Routine Ramp(float from, float to, float seconds);

    float pace_ = 1;  // speed without slow motion
    RoutineHandle slowMotion_;
};

}  // namespace kestrova::battle
