#pragma once

#include "engine/core.h"
#include "foundation/random.h"

namespace kestrova::scene {

/// A soldier who waits looks around or mends his helmet now and then.
class IdleVariationController : public Component {
    COMPONENT(IdleVariationController, Component)
    FIELD(float, MinRandomDeltaTime, 3)  // seconds between two variations
    FIELD(float, MaxRandomDeltaTime, 10)
    kestrova::Random Random;

    void Enabled() override;
    void Disabled() override { waiting_.Stop(); }
    void TriggerIdle();  // half a second from now: somebody looks at him

private:
    Routine VaryFrom(float pause);

    RoutineHandle waiting_;
};

}  // namespace kestrova::scene
