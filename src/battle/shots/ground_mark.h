#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"

namespace kestrova::battle {

/// Lets an explosion leave a scorch mark on the ground.
class GroundMark : public Component {
    COMPONENT(GroundMark, Component)
    FIELD(Template, Mark, "ScorchMark")
    FIELD(float, Size, 1)

    void Enabled() override;
    void Leave() const;
};

/// A light that fades out within `Duration` seconds. It stays dark if another one has just flashed.
class LightBlink : public Component {
    COMPONENT(LightBlink, Component)
    FIELD(float, Duration, 0.2f)
    FIELD(float, Intensity, 2)

    void Enabled() override;
    void Frame() override;

private:
    float time_ = 0;
};

/// Hides the large, bright particles of an explosion on the same object if another flash has just begun. Its fire and
/// smoke are always visible.
class Glare : public Component {
    COMPONENT(Glare, Component)
    void Enabled() override;
};

}  // namespace kestrova::battle
