#include "ui/motion/iterative_transition.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(IterativeTransition)
REGISTER_COMPONENT(UIFadeTransition)
REGISTER_COMPONENT(LocalScaleTransition)
REGISTER_COMPONENT(SlidingObject)

constexpr float sameAlpha = 0.001f, samePlace = 0.01f;

void IterativeTransition::Show(bool isInstant) {
    if (!isInstant && !IsCompletelyVisible()) return Run(true);
    ShowImmediately();
    Shown.Raise();
}

void IterativeTransition::Hide(bool isInstant) {
    if (!isInstant && IsVisible()) return Run(false);
    HideImmediately();
    Hidden.Raise();
}

void IterativeTransition::Run(bool isForward) {
    if (process_.IsRunning()) {
        if (process_.IsForward() != isForward) process_.Reverse();
    } else if (isForward) {
        process_.StartForward(Duration, EasingFunction());
    } else {
        process_.StartBackward(Duration / HideSpeedFactor, EasingFunction());
    }
}

std::function<float(float)> IterativeTransition::EasingFunction() const {
    if (Curve.Keys.empty()) return EasingUtils::GetEasing(Easing);
    return [curve = Curve](float time) { return curve.At(time); };
}

void IterativeTransition::Frame() {
    if (!process_.IsRunning()) return;
    const float share = process_.EvaluateNext(GameClock().Delta);
    const bool isForward = process_.IsForward();
    if (share < 1 && !process_.IsOver()) return SetShownShare(isForward ? share : 1 - share);
    Jump(isForward ? 1 : 0);
    (isForward ? Shown : Hidden).Raise();
}

void IterativeTransition::Jump(float share) {
    process_.Stop();
    SetShownShare(share);
}

void IterativeTransition::Disabled() {
    if (process_.IsRunning()) Jump(process_.IsForward() ? 1 : 0);
}

void UIFadeTransition::Created() {
    if (!Target) Target = Object().Get<Rect>();
}
bool UIFadeTransition::IsCompletelyVisible() const { return std::abs(Target->Alpha - MaxAlpha) < sameAlpha; }

void LocalScaleTransition::Created() {
    if (!Target) Target = Object();
}
bool LocalScaleTransition::IsVisible() const { return Target->Local().Scale.x - MinScale > samePlace; }
bool LocalScaleTransition::IsCompletelyVisible() const {
    return std::abs(Target->Local().Scale.x - MaxScale) < samePlace;
}
void LocalScaleTransition::SetShownShare(float share) {
    Target->SetLocalScale(glm::vec3(glm::mix(MinScale, MaxScale, share)));
}

bool SlidingObject::IsAt(const SceneObject& place) const {
    return glm::distance(Target->World().Position, place.World().Position) < samePlace;
}
void SlidingObject::SetShownShare(float share) {
    Target->SetPosition(
        glm::mix(DismissPosition->World().Position, BringInPosition->World().Position, share));
}

}  // namespace kestrova::ui
