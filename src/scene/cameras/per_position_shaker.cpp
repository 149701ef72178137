#include "scene/cameras/per_position_shaker.h"

#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(PerPositionShaker)

void PerPositionShaker::StartShake(float strength, std::optional<float> duration) {
    if (!IsShaking()) rest_ = Object().Local().Position;
    strength_ = strength;
    timeLeft_ = duration;
    StartWave();
}

void PerPositionShaker::StopShake() {
    if (!IsShaking()) return;
    strength_ = 0;
    Object().SetLocalPosition(rest_);
}

void PerPositionShaker::StartWave() {
    waveTime_ = 0;
    const glm::vec3 share{Random.Range(-1.f, 1.f), Random.Range(-1.f, 1.f), Random.Range(-1.f, 1.f)};
    extreme_ = rest_ + MaxMagnitude * strength_ * share;
}

void PerPositionShaker::LateFrame() {
    if (!IsShaking()) return;
    const float passed = GameClock().Delta;
    if (waveTime_ >= ShakeWaveDuration) StartWave();
    waveTime_ += passed;
    const float share = std::min(waveTime_ / ShakeWaveDuration, 1.f);
    Object().SetLocalPosition(glm::mix(Object().Local().Position, extreme_, share));
    if (timeLeft_ && (*timeLeft_ -= passed) <= 0) StopShake();
}

}  // namespace kestrova::scene
