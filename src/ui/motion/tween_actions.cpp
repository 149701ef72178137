#include "ui/motion/tween_actions.h"

#include "engine/ui/tweens.h"

namespace kestrova::ui {

void TweenActionBase::Execute() {
    if (!target_) return;
    Start(*target_,
          {.Time = time_, .Ease = easing_, .IsLocal = true, .Done = [this, self = shared_from_this()] {
               InvokeNextActions();
           }});
}

void TweenAlphaAction::Start(SceneObject& target, Tween how) {
    FadeTo(*target.Get<Rect>(), Alpha, std::move(how));
}
void TweenPositionAction::Start(SceneObject& target, Tween how) {
    Tweens::Move(target, LocalPosition, std::move(how));
}
void TweenRotationAction::Start(SceneObject& target, Tween how) {
    Tweens::Turn(target, LocalRotation, std::move(how));
}

}  // namespace kestrova::ui
