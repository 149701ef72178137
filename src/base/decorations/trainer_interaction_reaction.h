#pragma once

#include "scene/slots/soldier_slot.h"

namespace kestrova::base {

/// Reacts to taps on a training machine of the gym. If a soldier trains there, his screen opens. If the machine is
/// free, it moves, the camera comes closer, and the player chooses a soldier to train.
class TrainerInteractionReaction : public Component {
    COMPONENT(TrainerInteractionReaction, Component)
    FIELD(Handle<scene::SoldierSlot>, Slot)

    void Created() override;

private:
    void React();
    Routine Move();

    RoutineHandle moving_;
};

}  // namespace kestrova::base
