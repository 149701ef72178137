#pragma once

#include "model/army/soldier.h"
#include "ui/controls/completable_progress_control.h"

/// Texts, colours and video adverts of a UICompletableProgressControl, for each kind of process.
namespace kestrova::soldier_ui {

/// For the soldier's healing or training. Throws ArgumentError if he does neither.
ui::CompletableProgressControlSettings SettingsFor(const model::Soldier& soldier);
ui::CompletableProgressControlSettings SettingsForSoldierEvolution(
    std::shared_ptr<const model::Evolution> evolution);
ui::CompletableProgressControlSettings SettingsForSkillEvolution(
    std::shared_ptr<const model::Evolution> evolution);

}  // namespace kestrova::soldier_ui
