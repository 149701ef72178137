#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "records/skill.h"

namespace kestrova::ui {

std::string SpriteOf(SkillName skill);  // enemies' weapons look like the player's

/// The picture of a skill on the colour of its grade.
class SkillIcon : public Component {
    COMPONENT(SkillIcon, Component)
    FIELD(Handle<Sprite>, Icon)
    OPTIONAL(Handle<Sprite>, Background)

    void Initialize(const model::SkillPointer& skill);
    void InitializeUnknown(SkillGrade grade);  // a card that the player has not turned yet

    const model::SkillPointer& Skill() const { return skill_; }  // null: unknown
    kestrova::SkillGrade SkillGrade() const { return skill_ ? skill_->Grade() : unknownSkillGrade_; }

protected:
    virtual void UpdateView();

private:
    model::SkillPointer skill_;
    kestrova::SkillGrade unknownSkillGrade_{};
};

}  // namespace kestrova::ui
