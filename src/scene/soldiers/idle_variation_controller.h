#pragma once

#include "engine/core.h"
#include "foundation/random.h"

namespace kestrova::scene {

/// Plays variations of a soldier's idle animation at random intervals, e.g. he looks around.
class IdleVariationController : public Component {
    COMPONENT(IdleVariationController, Component)
    FIELD(float, MinRandomDeltaTime, 3)  // seconds between two variations
    FIELD(float, MaxRandomDeltaTime, 10)
    kestrova::Random Random;

    void Enabled() override;
    void Disabled() override { waiting_.Stop(); }
    void TriggerIdle();  // plays the next variation in half a second

private:
    Routine PlayVariationsAfter(float pause);

    RoutineHandle waiting_;
};

}  // namespace kestrova::scene
