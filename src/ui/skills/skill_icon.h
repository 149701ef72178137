#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "records/skill.h"

namespace kestrova::ui {

std::string GetSpriteName(SkillName skill);  // enemies' weapons share the sprites of the player's weapons
/// The name, or that of a substitute if there is no such sprite.
std::string FindSkillSprite(const std::string& name);

/// The icon of a skill, on a background in the colour of its grade.
class SkillIcon : public Component {
    COMPONENT(SkillIcon, Component)
    FIELD(Handle<Sprite>, Icon)
    OPTIONAL(Handle<Sprite>, Background)

    void Initialize(const model::SkillPointer& skill);
    void InitializeUnknown(SkillGrade grade);  // for a card that is still secret

    const model::SkillPointer& Skill() const { return skill_; }  // null for an unknown card
    kestrova::SkillGrade SkillGrade() const { return skill_ ? skill_->Grade() : unknownSkillGrade_; }

protected:
    virtual void UpdateView();

private:
    model::SkillPointer skill_;
    kestrova::SkillGrade unknownSkillGrade_{};
};

}  // namespace kestrova::ui
