#pragma once

#include "engine/ui/rect.h"
#include "ui/motion/easing.h"
#include "ui/motion/iterative_process.h"
#include "ui/motion/ui_transition.h"

namespace kestrova::ui {

/// A transition that animates one value between hidden and shown. Show and Hide can reverse it at any moment.
class IterativeTransition : public UITransition {
    COMPONENT(IterativeTransition, Component)
    FIELD(float, Duration, 0.2f)
    FIELD(ui::Easing, Easing, ui::Easing::Linear)
    /// Replaces Easing if it has keys. The transition ends when the curve reaches 1.
    FIELD(kestrova::Curve, Curve)
    FIELD(float, HideSpeedFactor, 1.f)  // how many times faster it hides than it shows

    bool IsInProgress() const override { return process_.IsRunning(); }
    float AnimDuration() const override { return Duration; }
    void SetAnimDuration(float seconds) override { Duration = seconds; }
    void Show(bool isInstant) override;
    void Hide(bool isInstant) override;
    void ShowImmediately() override { Jump(1); }
    void HideImmediately() override { Jump(0); }

    void Frame() override;
    void Disabled() override;

protected:
    virtual bool IsCompletelyVisible() const = 0;
    virtual void SetShownShare(float share) = 0;  // 0 is hidden, 1 shown

private:
    void Jump(float share);
    void Run(bool isForward);
    std::function<float(float)> EasingFunction() const;

    IterativeProcess process_;
};

/// Fades a widget or panel. Without a Target, it fades the widget or panel of its own object.
class UIFadeTransition : public IterativeTransition {
    COMPONENT(UIFadeTransition, IterativeTransition)
    OPTIONAL(Handle<Rect>, Target)
    FIELD(float, MinAlpha, 0.01f)
    FIELD(float, MaxAlpha, 1.f)

    void Created() override;
    bool IsVisible() const override { return Target->Alpha > MinAlpha; }

protected:
    bool IsCompletelyVisible() const override;
    void SetShownShare(float share) override { Target->Alpha = glm::mix(MinAlpha, MaxAlpha, share); }
};

/// Scales an object up to show it, and down to hide it.
class LocalScaleTransition : public IterativeTransition {
    COMPONENT(LocalScaleTransition, IterativeTransition)
    OPTIONAL(Handle<SceneObject>, Target)
    FIELD(float, MinScale, 0.01f)
    FIELD(float, MaxScale, 1.f)

    void Created() override;
    bool IsVisible() const override;

protected:
    bool IsCompletelyVisible() const override;
    void SetShownShare(float share) override;
};

/// Moves an object between the positions of two other objects.
class SlidingObject : public IterativeTransition {
    COMPONENT(SlidingObject, IterativeTransition)
    FIELD(Handle<SceneObject>, DismissPosition)
    FIELD(Handle<SceneObject>, BringInPosition)
    FIELD(Handle<SceneObject>, Target)

    bool IsVisible() const override { return !IsAt(*DismissPosition); }

protected:
    bool IsCompletelyVisible() const override { return IsAt(*BringInPosition); }
    void SetShownShare(float share) override;

private:
    bool IsAt(const SceneObject& place) const;
};

}  // namespace kestrova::ui
