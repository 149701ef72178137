#pragma once

#include "model/army/soldier.h"
#include "ui/controls/completable_progress_control.h"

/// What the control of a running process says, for each kind of process.
namespace kestrova::soldier_ui {

/// He heals or trains; another state is an ArgumentError.
ui::CompletableProgressControlSettings SettingsFor(const model::Soldier& soldier);
ui::CompletableProgressControlSettings SettingsForSoldierEvolution(
    std::shared_ptr<const model::Evolution> evolution);
ui::CompletableProgressControlSettings SettingsForSkillEvolution(
    std::shared_ptr<const model::Evolution> evolution);

}  // namespace kestrova::soldier_ui
