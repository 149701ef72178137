#pragma once

#include "model/army/soldier.h"
#include "ui/controls/completable_progress_control.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::soldier_ui {

/// Shows whether a soldier is in the squad, with a button to add or remove him.
class UISoldierEmploymentControl : public Component {
    COMPONENT(UISoldierEmploymentControl, Component)
    FIELD(Handle<Sprite>, StatusBackground)
    FIELD(Handle<Label>, StatusLabel)
    FIELD(Handle<Button>, AboutButton)
    FIELD(Handle<Button>, ActionButton)
    FIELD(Handle<Label>, ActionCaption)

    Event<> ActionClick;

    void Created() override;
    void Show(SoldierState state);

private:
    SoldierState state_{};
};

/// Shows a soldier's parameters and his state: his healing, training or evolution.
class SoldierStatsPresenter : public Component {
    COMPONENT(SoldierStatsPresenter, Component)
    FIELD(Handle<ui::SoldierStatsView>, Stats)
    FIELD(Handle<ui::SoldierExperienceView>, Experience)
    OPTIONAL(Handle<UISoldierEmploymentControl>, Employment)
    FIELD(Handle<SceneObject>, ClassPlate)
    FIELD(Handle<Label>, ClassDescription)  // describes the soldier's class
    FIELD(Handle<ui::UICompletableProgressControl>, StateProgress)
    FIELD(Handle<ui::UICompletableProgressControl>, EvolutionProgress)

    void Created() override;
    /// `squad`: the cards whose bonuses the soldier gets from his comrades. Empty: those of all soldiers who are ready
    /// to fight.
    using Cards = std::vector<model::SkillPointer>;
    void SetSoldier(const std::shared_ptr<model::Soldier>& soldier, std::optional<Cards> squad = {});
    void ResetSoldier();
    /// Shows a soldier from the result of a battle, without any buttons.
    void ShowBattleSoldier(const model::AbstractSoldierData& fighter, const Cards& squad = {});

private:
    using Change = ui::UISoldierParameterControl::Change;
    void ShowStats(Change change = Change::Celebrated) const;
    void ShowState() const;

    std::shared_ptr<model::Soldier> soldier_;
    std::optional<Cards> squad_;
    /// Id of the soldier who was shown last; if he is shown again, his gains since then are animated.
    int lastShown_ = 0;
    Connection changes_;
};

/// The running evolution of this soldier to his next grade, or null.
std::shared_ptr<const model::SoldierGradeEvolution> GetRunningEvolution(int soldierId);

}  // namespace kestrova::soldier_ui
