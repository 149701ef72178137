#pragma once

#include "foundation/game/reward_utils.h"
#include "ui/skills/skill_icon.h"

namespace kestrova::shop {

/// One thing that was in a chest, or might have been.
class ChestRewardCard : public Component {
    COMPONENT(ChestRewardCard, Component)
    FIELD(Handle<Widget>, Light)
    FIELD(Handle<Widget>, Dark)
    FIELD(Handle<Label>, Title)
    FIELD(Handle<Sprite>, Picture)
    FIELD(Handle<ui::SkillIcon>, Skill)
    FIELD(Handle<Label>, Amount)

    /// Of one kind only; what has none, or several, is an ArgumentError.
    void Show(const PlayerReward& reward);

private:
    void ShowSkill(const SkillData& skill);
    void ShowResource(const PlayerReward& reward, PlayerRewardComponent component);
};

}  // namespace kestrova::shop
