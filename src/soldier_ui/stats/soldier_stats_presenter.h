#pragma once

#include "model/army/soldier.h"
#include "ui/controls/completable_progress_control.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::soldier_ui {

/// An idle soldier joins the squad here, and one of the squad leaves it.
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

/// What a soldier can do and what he does now.
class SoldierStatsPresenter : public Component {
    COMPONENT(SoldierStatsPresenter, Component)
    FIELD(Handle<ui::SoldierStatsView>, Stats)
    FIELD(Handle<ui::SoldierExperienceView>, Experience)
    OPTIONAL(Handle<UISoldierEmploymentControl>, Employment)
    FIELD(Handle<SceneObject>, ClassPlate)
    FIELD(Handle<Label>, ClassDescription)  // what soldiers like him are good for
    FIELD(Handle<ui::UICompletableProgressControl>, StateProgress)
    FIELD(Handle<ui::UICompletableProgressControl>, EvolutionProgress)

    void Created() override;
    /// What comrades give him comes from the cards of `squad`; none: of those who are ready to fight now.
    using Cards = std::vector<model::SkillPointer>;
    void SetSoldier(const std::shared_ptr<model::Soldier>& soldier, std::optional<Cards> squad = {});
    void ResetSoldier();
    /// Somebody to look at, as a battle tells of him: nothing can be done for him.
    void ShowStranger(const model::AbstractSoldierData& fighter, const Cards& squad = {});

private:
    using Change = ui::UISoldierParameterControl::Change;
    void ShowStats(Change change = Change::Celebrated) const;
    void ShowState() const;

    std::shared_ptr<model::Soldier> soldier_;
    std::optional<Cards> squad_;
    int lastShown_ = 0;  // an id; his file may close while he trains and open again when he is stronger
    Connection changes_;
};

/// His rise grows by a grade now; null when it is somebody else's, or none.
std::shared_ptr<const model::SoldierGradeEvolution> GetRunningEvolution(int soldierId);

}  // namespace kestrova::soldier_ui
