#pragma once

#include "foundation/game/reward_utils.h"
#include "ui/skills/skill_icon.h"

namespace kestrova::shop {

/// A card that shows one reward, e.g. of a chest.
class ChestRewardCard : public Component {
    COMPONENT(ChestRewardCard, Component)
    FIELD(Handle<SceneObject>, Front)
    FIELD(Handle<SceneObject>, Back)  // looks the same on all cards
    FIELD(Handle<Widget>, Light)
    FIELD(Handle<Widget>, Dark)
    FIELD(Handle<Label>, Title)
    FIELD(Handle<Sprite>, Picture)
    FIELD(Handle<ui::SkillIcon>, Skill)
    FIELD(Handle<Label>, Amount)

    /// Throws ArgumentError unless the reward consists of exactly one component, e.g. gold or a skill.
    void Show(const PlayerReward& reward);
    /// Turns the card over: the visible side shrinks to a line, then the other side grows from it.
    void TurnOver();

    static constexpr float TurningTime = 0.3f;  // seconds

private:
    void ShowSkill(const SkillData& skill);
    void ShowResource(const PlayerReward& reward, PlayerRewardComponent component);
};

}  // namespace kestrova::shop
