#pragma once

#include "engine/core.h"
#include "foundation/random.h"

namespace kestrova::battle {

/// Animates the laser beam of the same object: its textures scroll and its width pulses.
class LaserScope : public Component {
    COMPONENT(LaserScope, Component)
    FIELD(float, ScrollSpeed, 0.5f)
    FIELD(float, PulseSpeed, 1.5f)
    FIELD(float, NoiseSize, 1.f)
    FIELD(float, MaxWidth, 0.5f)
    FIELD(float, MinWidth, 0.2f)  // share of MaxWidth; Wobble changes it at random

    kestrova::Random Random;

    void Enabled() override { StartRoutine(Wobble()); }
    void Frame() override;

private:
    Routine Wobble();

    float pace_ = 1;
};

}  // namespace kestrova::battle
