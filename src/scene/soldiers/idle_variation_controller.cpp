#include "scene/soldiers/idle_variation_controller.h"

#include "engine/animation/animator.h"
#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(IdleVariationController)

void IdleVariationController::Enabled() {
    waiting_ = StartRoutine(PlayVariationsAfter(Random.Range(0.f, MaxRandomDeltaTime)));
}

void IdleVariationController::TriggerIdle() {
    constexpr float surprise = 0.5f;
    waiting_.Stop();
    waiting_ = StartRoutine(PlayVariationsAfter(surprise));
}

Routine IdleVariationController::PlayVariationsAfter(float pause) {
    constexpr int variations = 2;
    for (;; pause = Random.Range(MinRandomDeltaTime, MaxRandomDeltaTime)) {
        co_await Seconds(pause);
        Object().Get<Animator>()->SetInteger("idleVariation", Random.Range(1, variations + 1));
        co_await NextFrame();
        Object().Get<Animator>()->SetInteger("idleVariation", 0);
    }
}

}  // namespace kestrova::scene
