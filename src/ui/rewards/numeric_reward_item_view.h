#pragma once

#include "engine/ui/widgets.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::ui {

ENUM(NumericRewardItemViewType, Gold = 1, Cash, SkillPoints, GameRating, SoldierExperience)

/// One number of a reward with its icon. It can count up. A value of 0 hides it.
class NumericRewardItemView : public Component {
    COMPONENT(NumericRewardItemView, Component)
    FIELD(NumericRewardItemViewType, Type, NumericRewardItemViewType::GameRating)
    FIELD(Handle<Label>, RewardValue)
    FIELD(AudioKeys::UISfx, Sound)  // plays when the number begins to count up

    Event<> ValueAnimationFinished;

    void SetRewardValue(int value, bool isAnimated);
    /// False: hidden until SetRewardValue, but its place in the row stays free.
    void SetVisible(bool isVisible);

private:
    Routine CountTo(int value);
};

}  // namespace kestrova::ui
