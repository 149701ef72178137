#include "ui/motion/ui_control_animation.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIControlAnimation)
REGISTER_COMPONENT(UIPeriodicalControlAnimation)
REGISTER_COMPONENT(UIPeriodicalJumping)
REGISTER_COMPONENT(UIPeriodicalScaling)
REGISTER_COMPONENT(UIFlashingControl)

void UIControlAnimation::Enabled() {
    if (PlayOnEnable) Play();
}

void UIPeriodicalControlAnimation::StartAnimation(bool immediately) {
    playing_.Stop();
    playing_ = StartRoutine(PlaySets(immediately));
}

void UIPeriodicalControlAnimation::Stop() {
    if (!playing_.IsRunning()) return;
    playing_.Stop();
    SetValue(AnimationCurve.At(0));
}

Routine UIPeriodicalControlAnimation::PlaySets(bool immediately) {
    while (true) {
        if (!immediately) co_await Seconds(Random.Range(MinDelayBetweenSets, MaxDelayBetweenSets));
        immediately = false;
        co_await PlaySet();
    }
}

Routine UIPeriodicalControlAnimation::PlaySet() {
    const float rest = AnimationCurve.At(0), strength = Random.Range(MinFunctionScale, MaxFunctionScale);
    for (float time = 0; time < SingleSetDuration;) {
        co_await NextFrame();
        time += GameClock().Delta;
        SetValue(rest + (AnimationCurve.At(time / SingleSetDuration) - rest) * strength);
    }
}

void UIPeriodicalJumping::SetValue(float value) {
    const glm::vec3 place = Object().Local().Position;
    Object().SetLocalPosition({place.x, value, place.z});
}

}  // namespace kestrova::ui
