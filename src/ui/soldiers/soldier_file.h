#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::ui {

/// Shows a soldier's name, class, grade, level and parameters.
class SoldierFile : public Component {
    COMPONENT(SoldierFile, Component)
    FIELD(Handle<Label>, SoldierName)
    FIELD(Handle<Label>, ClassName)
    FIELD(Handle<Label>, Grade)
    FIELD(Handle<Label>, ClassDescription)
    FIELD(Handle<Label>, Level)
    FIELD(Handle<Label>, Trainings)
    FIELD(Handle<Button>, AboutTrainings)
    FIELD(Handle<SoldierStatsView>, Parameters)

    void Created() override;
    void Show(const model::AbstractSoldierData& soldier);
};

}  // namespace kestrova::ui
