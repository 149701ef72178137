#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "foundation/random.h"

namespace kestrova::scene {

/// Shakes its object around its local position. The parent may move meanwhile.
class PerPositionShaker : public Component {
    COMPONENT(PerPositionShaker, Component)
    FIELD(float, ShakeWaveDuration, 0.3f)  // seconds of the movement to one random point
    FIELD(glm::vec3, MaxMagnitude, 0.2f, 0.2f, 0.2f)
    kestrova::Random Random;

    bool IsShaking() const { return strength_ > 0; }
    /// `duration` is in seconds. Empty: until StopShake.
    void StartShake(float strength, std::optional<float> duration = {});
    void StopShake();

    void LateFrame() override;
    void Disabled() override { StopShake(); }

private:
    void StartWave();

    float strength_ = 0;  // 0: not shaking
    std::optional<float> timeLeft_;
    float waveTime_ = 0;
    glm::vec3 rest_{0}, extreme_{0};
};

}  // namespace kestrova::scene
