#pragma once

#include "engine/ui/controls.h"
#include "records/army_data.h"
#include "ui/controls/cell_progress.h"

namespace kestrova::ui {

/// Shows a soldier's name, his class and the stars of his grade.
class SoldierIdentityInfoView : public Component {
    COMPONENT(SoldierIdentityInfoView, Component)
    FIELD(Handle<Label>, SoldierName)
    FIELD(Handle<Label>, ClassName)
    FIELD(Handle<Sprite>, ClassIcon)
    FIELD(Handle<Sprite>, GradeBackground)
    FIELD(Handle<UICellProgress>, GradeStars)
    OPTIONAL(Handle<Button>, ClassInfoButton)  // opens a description of the class

    void Created() override;
    void Show(const model::AbstractSoldierData& soldier);

private:
    SoldierClass soldierClass_{};
};

}  // namespace kestrova::ui
