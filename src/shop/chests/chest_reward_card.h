#pragma once

#include "foundation/game/reward_utils.h"
#include "ui/skills/skill_icon.h"

namespace kestrova::shop {

/// One thing that was in a chest, or might have been.
class ChestRewardCard : public Component {
    COMPONENT(ChestRewardCard, Component)
    FIELD(Handle<SceneObject>, Front)
    FIELD(Handle<SceneObject>, Back)  // the same for all
    FIELD(Handle<Widget>, Light)
    FIELD(Handle<Widget>, Dark)
    FIELD(Handle<Label>, Title)
    FIELD(Handle<Sprite>, Picture)
    FIELD(Handle<ui::SkillIcon>, Skill)
    FIELD(Handle<Label>, Amount)

    /// Of one kind only; what has none, or several, is an ArgumentError.
    void Show(const PlayerReward& reward);
    /// The side that is seen gets thin, and the other one comes out of it.
    void TurnOver();

    static constexpr float TurningTime = 0.3f;  // seconds

private:
    void ShowSkill(const SkillData& skill);
    void ShowResource(const PlayerReward& reward, PlayerRewardComponent component);
};

}  // namespace kestrova::shop
