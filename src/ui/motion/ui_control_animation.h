#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "foundation/random.h"

namespace kestrova::ui {

/// An animation that draws the player's attention to a control.
class UIControlAnimation : public Component {
    COMPONENT(UIControlAnimation, Component)
    FIELD(bool, PlayOnEnable, true)

    virtual void Play() = 0;
    virtual void Stop() = 0;

    void Enabled() override;
    void Disabled() override { Stop(); }
};

/// Animates a value along a curve again and again. The pauses and the strength are random.
class UIPeriodicalControlAnimation : public UIControlAnimation {
    COMPONENT(UIPeriodicalControlAnimation, UIControlAnimation)
    FIELD(Curve, AnimationCurve)  // times from 0 to 1; the first value is the control's normal state
    FIELD(float, SingleSetDuration, 2.f)
    FIELD(float, MinDelayBetweenSets, 3.f)
    FIELD(float, MaxDelayBetweenSets, 3.f)
    FIELD(float, MinFunctionScale, 1.f)
    FIELD(float, MaxFunctionScale, 1.f)
    kestrova::Random Random;

    void Play() override { StartAnimation(false); }
    void StartAnimation(bool immediately);  // `immediately`: without the first pause
    void Stop() override;

protected:
    virtual void SetValue(float value) = 0;

private:
    Routine PlaySets(bool immediately);
    Routine PlaySet();

    RoutineHandle playing_;
};

/// Makes a control jump: the animated value is its height.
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

/// Makes the widget of this object flash: the animated value is its alpha.
class UIFlashingControl : public UIPeriodicalControlAnimation {
    COMPONENT(UIFlashingControl, UIPeriodicalControlAnimation)

protected:
    void SetValue(float value) override { Object().Get<Widget>()->Alpha = value; }
};

}  // namespace kestrova::ui
