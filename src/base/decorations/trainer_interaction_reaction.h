#pragma once

#include "scene/slots/soldier_slot.h"

namespace kestrova::base {

/// A machine of the gym. A tap on it shows who trains there. If nobody does, it moves and brings the camera there, then the
/// player chooses who shall train.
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
