#pragma once

#include "configuration/document/skill_config.h"
#include "engine/ui/controls.h"
#include "foundation/game/soldier_class.h"
#include "ui/controls/cell_progress.h"

namespace kestrova::soldier_ui {

/// One value of a card. The bar shows it now and at the card's last level, compared with the best possible value.
class UISkillParameter : public Component {
    COMPONENT(UISkillParameter, Component)
    FIELD(Handle<Label>, ParameterName)
    FIELD(Handle<Label>, Value)
    FIELD(Handle<ui::UICellProgressBar>, ParameterProgress)
};

/// The values of a card at its level: those of a weapon, and the bonuses for its soldier and his comrades.
class SkillParametersView : public Component {
    COMPONENT(SkillParametersView, Component)
    FIELD(std::vector<Handle<UISkillParameter>>, Rows)

    void Setup(const configuration::SkillPresentationConfig& skill, int level, bool showsNextLevel);
};

/// An improvement that a skill gets with higher levels: its present effect, and the level for the next one.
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

/// A soldier class, and the level from which on its soldiers can use the skill.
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
/// The classes that can use the skill, sorted by the required level. Legendary classes come last.
std::vector<ClassRequirement> GetSoldierClassesFor(SkillName skill);

}  // namespace kestrova::soldier_ui
