#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "foundation/random.h"

namespace kestrova::ui {

/// Makes a control ask for attention.
class UIControlAnimation : public Component {
    COMPONENT(UIControlAnimation, Component)
    FIELD(bool, PlayOnEnable, true)

    virtual void Play() = 0;
    virtual void Stop() = 0;

    void Enabled() override;
    void Disabled() override { Stop(); }
};

/// A value follows the curve, rests for a while and follows it again, now more, now less.
class UIPeriodicalControlAnimation : public UIControlAnimation {
    COMPONENT(UIPeriodicalControlAnimation, UIControlAnimation)
    FIELD(Curve, AnimationCurve)  // times from 0 to 1; where it begins the control is at rest
    FIELD(float, SingleSetDuration, 2.f)
    FIELD(float, MinDelayBetweenSets, 3.f)
    FIELD(float, MaxDelayBetweenSets, 3.f)
    FIELD(float, MinFunctionScale, 1.f)
    FIELD(float, MaxFunctionScale, 1.f)
    kestrova::Random Random;

    void Play() override { StartAnimation(false); }
    void StartAnimation(bool immediately);  // without the first rest
    void Stop() override;

protected:
    virtual void SetValue(float value) = 0;

private:
    Routine PlaySets(bool immediately);
    Routine PlaySet();

    RoutineHandle playing_;
};

/// Jumps: the value is its height.
class UIPeriodicalJumping : public UIPeriodicalControlAnimation {
    COMPONENT(UIPeriodicalJumping, UIPeriodicalControlAnimation)

protected:
    void SetValue(float value) override;
};

class UIPeriodicalScaling : public UIPeriodicalControlAnimation {
    COMPONENT(UIPeriodicalScaling, UIPeriodicalControlAnimation)

protected:
    void SetValue(float value) override { Object().SetLocalScale(glm::vec3(value)); }
};

/// The value is how opaque the widget of the same object is.
class UIFlashingControl : public UIPeriodicalControlAnimation {
    COMPONENT(UIFlashingControl, UIPeriodicalControlAnimation)

protected:
    void SetValue(float value) override { Object().Get<Widget>()->Alpha = value; }
};

}  // namespace kestrova::ui
