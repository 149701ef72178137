#pragma once

#include "configuration/document/skill_config.h"
#include "engine/ui/controls.h"
#include "foundation/game/soldier_class.h"
#include "ui/controls/cell_progress.h"

namespace kestrova::soldier_ui {

/// One of a card's values: now, at its last level, and the best there is.
class UISkillParameter : public Component {
    COMPONENT(UISkillParameter, Component)
    FIELD(Handle<Label>, ParameterName)
    FIELD(Handle<Label>, Value)
    FIELD(Handle<ui::UICellProgressBar>, ParameterProgress)
};

/// What the card brings at its level: a weapon's values, and what its bearer and some of his comrades gain.
class SkillParametersView : public Component {
    COMPONENT(SkillParametersView, Component)
    FIELD(std::vector<Handle<UISkillParameter>>, Rows)

    void Setup(const configuration::SkillPresentationConfig& skill, int level, bool showsNextLevel);
};

/// Something that a skill gains with its level: what it does now, and when it grows.
class UISkillImprovementView : public Component {
    COMPONENT(UISkillImprovementView, Component)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, ImprovementName)
    FIELD(Handle<Label>, Description)
    FIELD(Handle<Slider>, Progress)
    FIELD(Handle<Label>, Steps)
    FIELD(Handle<Label>, NextStep)

    void Setup(const configuration::SkillImprovementConfig& improvement, int skillLevel, bool showsNextStep);
};

/// A class of soldiers and the level from which on they can use the skill.
class UITrooperClassInfo : public Component {
    COMPONENT(UITrooperClassInfo, Component)
    FIELD(Handle<Sprite>, ClassIcon)
    FIELD(Handle<Label>, ClassLevel)

    void Created() override;
    void Setup(SoldierClass soldierClass, int level);

private:
    SoldierClass soldierClass_{};
    int level_ = 0;
};

struct ClassRequirement {
    SoldierClass Class;
    int Level;
};
/// Legends come last, others by the level that they need.
std::vector<ClassRequirement> GetSoldierClassesFor(SkillName skill);

}  // namespace kestrova::soldier_ui
