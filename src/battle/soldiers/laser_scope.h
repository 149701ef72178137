#pragma once

#include "engine/core.h"
#include "foundation/random.h"

namespace kestrova::battle {

/// Lets the beam of the same object live: light and dust run along it, and its width pulses.
class LaserScope : public Component {
    COMPONENT(LaserScope, Component)
    FIELD(float, ScrollSpeed, 0.5f)
    FIELD(float, PulseSpeed, 1.5f)
    FIELD(float, NoiseSize, 1.f)
    FIELD(float, MaxWidth, 0.5f)
    FIELD(float, MinWidth, 0.2f)  // as a share of the largest; it wanders from there

    kestrova::Random Random;

    void Enabled() override { StartRoutine(Wobble()); }
    void Frame() override;

private:
    Routine Wobble();

    float pace_ = 1;
};

}  // namespace kestrova::battle
