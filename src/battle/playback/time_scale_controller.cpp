#include "battle/playback/time_scale_controller.h"

#include <glm/common.hpp>

namespace kestrova::battle {

void TimeScaleController::SetSpeedUpMultiplier(float factor) { GameClock().Scale = pace_ = factor; }

void TimeScaleController::PlaySlowMotionPeriod(float share, float slowDown, float hold, float speedUp) {
    StopSlowMotion();  // a second call restarts the slow motion
    slowMotion_ = StartRoutine(SlowMotion(share, slowDown, hold, speedUp));
}

void TimeScaleController::StopSlowMotion() {
    if (!IsInSlowMotion()) return;
    slowMotion_.Stop();
    GameClock().Scale = pace_;
}

Routine TimeScaleController::SlowMotion(float share, float slowDown, float hold, float speedUp) {
    const float slowest = pace_ * share;
    co_await Ramp(pace_, slowest, slowDown);
    co_await RealSeconds(hold);
    co_await Ramp(slowest, pace_, speedUp);
    GameClock().Scale = pace_;  // the player may have changed the speed meanwhile
}

Routine TimeScaleController::Ramp(float from, float to, float seconds) {
    const double start = GameClock().RealNow;
    for (double passed = 0; passed <= seconds; passed = GameClock().RealNow - start) {
        GameClock().Scale = glm::mix(from, to, float(passed / seconds));
        co_await NextFrame();
    }
    GameClock().Scale = to;
}

}  // namespace kestrova::battle
