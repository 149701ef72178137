#pragma once

#include "engine/core.h"
#include "scene/slots/soldier_slot.h"

namespace kestrova::scene {

/// A machine that moves while a soldier trains at it: all the time, or whenever he hits it.
class TrainerAnimationSynchronization : public Component {
    COMPONENT(TrainerAnimationSynchronization, Component)
    FIELD(Handle<SoldierSlot>, Slot)
    FIELD(bool, IsHit)  // his clip calls HitTrainer

    void Created() override;
    void FirstFrame() override;

private:
    void PlayAnimation();
    void StopAnimation();
};

}  // namespace kestrova::scene
