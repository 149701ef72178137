#pragma once

#include "soldier_ui/skills/skills_grids_manager.h"
#include "soldier_ui/skills/skills_progress_view.h"
#include "soldier_ui/stats/soldier_info_presenter.h"
#include "soldier_ui/stats/soldier_stats_presenter.h"
#include "soldier_ui/tabs_view.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::scene {
class SoldierSlot;
}

namespace kestrova::soldier_ui {

ENUM(StatsTab, Stats, Settings, Arsenal)
ENUM(SkillsTab, Inventory, SkillsProgress)

/// The file of one of the player's soldiers, who stands beside it: what he can do, what he carries, and the arsenal from
/// which he is equipped.
class SoldierParametersScreen : public ui::MenuScreen {
    COMPONENT(SoldierParametersScreen, MenuScreen)
    FIELD(Handle<Label>, FileTitle)
    FIELD(Handle<TabsView>, StatsTabs)
    FIELD(Handle<TabsView>, SkillsTabs)
    FIELD(Handle<SoldierInfoPresenter>, InfoPresenter)
    FIELD(Handle<SoldierStatsPresenter>, StatsPresenter)
    FIELD(Handle<SoldierSettingsPresenter>, SettingsPresenter)
    FIELD(Handle<SkillsGridsManager>, Grids)
    FIELD(Handle<SkillsProgressView>, Progress)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<Button>, AttackButton)

    void Created() override;
    void FirstFrame() override;
    void Show() override;
    void Hide() override;
    void Back() override;
    void ShowExample() override;

    /// The screen shows him whenever it is open, also when the player comes back to it.
    void SetSoldier(int soldierId);
    void ShowArsenalTab() { StatsTabs->Show(int(StatsTab::Arsenal)); }

private:
    void ShowHim();  // who has left the army has no file
    void Leave() const;
    void ShowOthers(bool areShown) const;
    void Army_Updated();
    void Soldier_Updated();
    Routine ShowPromotion();
    void EndPromotion();
    Routine TellWhatHasRisen();

    int soldierId_ = -1;
    std::shared_ptr<model::Soldier> soldier_;  // null while it is closed
    Connection army_;
    RoutineHandle promotion_;
    Handle<SceneObject> ribbon_;
};

}  // namespace kestrova::soldier_ui
