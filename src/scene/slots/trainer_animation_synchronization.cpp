#include "scene/slots/trainer_animation_synchronization.h"

#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(TrainerAnimationSynchronization)
REGISTER_COMPONENT(RandomTrainerAnimationSynchronization)
REGISTER_COMPONENT(RunningTrooperPractice)

void TrainerAnimationSynchronization::Created() {
    Listen(Slot->SoldierPlaced, &TrainerAnimationSynchronization::PlayAnimation);
    Listen(Slot->SoldierRested, &TrainerAnimationSynchronization::StopAnimation);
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

Routine RandomTrainerAnimationSynchronization::Train() {
    for (;;) {
        co_await Until([this] { return Slot->IsAtWork(); });
        Slot->PlaySoldierAnimation(
            SoldierAnimationsNames.at(Random.Range(0, int(SoldierAnimationsNames.size()))));
        co_await Seconds(Random.Range(MinAnimToggleDelay, MaxAnimToggleDelay));
    }
}

void RunningTrooperPractice::Frame() {
    if (!Slot->IsAtWork()) return;
    if (sinceChange_ >= ChangeSpeedTime + SameSpeedRunningDuration) {
        target_ = Random.Range(0.3f, 1.f);
        sinceChange_ = 0;
    }
    if (sinceChange_ <= ChangeSpeedTime) {
        pace_ = glm::mix(pace_, target_, sinceChange_ / ChangeSpeedTime);
        Slot->Avatar()->Get<Animator>()->Speed = pace_;
        Object().Get<ClipPlayer>()->State("Run").Speed = pace_;
        Slot->Avatar()->SetLocalPosition({0, 0, (pace_ - 1) * Way});
    }
    sinceChange_ += GameClock().Delta;
}

}  // namespace kestrova::scene
