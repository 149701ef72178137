#include "scene/slots/trainer_animation_synchronization.h"

#include "engine/animation/clip_player.h"
#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(TrainerAnimationSynchronization)

void TrainerAnimationSynchronization::Created() {
    Listen(Slot->SoldierPlaced, &TrainerAnimationSynchronization::PlayAnimation);
    Listen(Slot->SoldierRemoved, &TrainerAnimationSynchronization::StopAnimation);
}

void TrainerAnimationSynchronization::FirstFrame() {
    if (!Slot->IsEmpty()) PlayAnimation();
}

void TrainerAnimationSynchronization::PlayAnimation() {
    const Handle<ClipPlayer> machine = Object().Get<ClipPlayer>();
    if (!IsHit) return machine->Play();
    Listen(Slot->Avatar()->Called("HitTrainer"), [machine] {
        constexpr float fade = 0.04f;
        machine->Stop();
        machine->CrossFade({}, fade);
    });
}

void TrainerAnimationSynchronization::StopAnimation() {
    if (!IsHit) Object().Get<ClipPlayer>()->Stop();
}

}  // namespace kestrova::scene
