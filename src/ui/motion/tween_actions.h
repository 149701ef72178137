#pragma once

#include "engine/tween/tween.h"
#include "foundation/sequence/executing_action.h"

namespace kestrova::ui {

/// An action that runs a tween, and then starts the next actions. If the target has been destroyed, they never start.
class TweenActionBase : public ExecutingAction {
public:
    void Execute() final;

protected:
    TweenActionBase(SceneObject& target, float time, Ease easing)
        : target_(target), time_(time), easing_(easing) {}
    virtual void Start(SceneObject& target, Tween how) = 0;

private:
    Handle<SceneObject> target_;
    float time_;
    Ease easing_;
};

/// Fades a widget or panel.
class TweenAlphaAction : public TweenActionBase {
public:
    TweenAlphaAction(SceneObject& target, float time, Ease easing) : TweenActionBase(target, time, easing) {}
    float Alpha = 0;

private:
    void Start(SceneObject& target, Tween how) override;
};

class TweenPositionAction : public TweenActionBase {
public:
    TweenPositionAction(SceneObject& target, float time, glm::vec3 localPosition, Ease easing)
        : TweenActionBase(target, time, easing), LocalPosition(localPosition) {}
    glm::vec3 LocalPosition;

private:
    void Start(SceneObject& target, Tween how) override;
};

class TweenRotationAction : public TweenActionBase {
public:
    TweenRotationAction(SceneObject& target, float time, Ease easing)
        : TweenActionBase(target, time, easing) {}
    glm::quat LocalRotation{1, 0, 0, 0};

private:
    void Start(SceneObject& target, Tween how) override;
};

}  // namespace kestrova::ui
