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

/// The screen of one of the player's soldiers: his parameters, his cards, and the arsenal to equip him. The soldier
/// himself stands beside the panel.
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
    bool TakeBackKey() override { return Grids->IsCardDragged(); }
    void ShowExample() override;

    /// Chooses the soldier for this screen. If the screen is closed, it shows him when it opens.
    void SetSoldier(int soldierId);
    void ShowArsenalTab() { StatsTabs->SetActiveTab(int(StatsTab::Arsenal)); }

private:
    void RefreshSoldier();  // leaves the screen if the soldier isn't in the army any more
    void Leave() const;
    void ShowOthers(bool areShown) const;
    void Army_Updated();
    void Soldier_Updated();
    Routine ShowPromotion();
    void EndPromotion();
    Routine ShowEvolutionHints();

    int soldierId_ = -1;
    std::shared_ptr<model::Soldier> soldier_;  // null while the screen is closed
    Connection army_;
    RoutineHandle promotion_;
    Handle<SceneObject> ribbon_;
};

}  // namespace kestrova::soldier_ui
