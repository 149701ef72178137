#pragma once

#include "model/army/soldier.h"
#include "scene/soldiers/soldier_showcase.h"
#include "ui/controls/price_view.h"
#include "ui/popups/popup.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::soldier_ui {

/// Shows what a soldier gains with his next level. The player buys it for experience.
class PopupLevelUp : public ui::Popup {
    COMPONENT(PopupLevelUp, Popup)
    FIELD(Handle<scene::SoldierShowcase>, Soldier)
    FIELD(Handle<ui::SoldierStatsView>, Stats)
    FIELD(Handle<ui::SoldierExperienceView>, Experience)
    FIELD(Handle<Label>, MaxLevel)
    FIELD(Handle<ui::PriceView>, LevelUpButton)

    void Created() override;
    void Setup(const std::shared_ptr<model::Soldier>& soldier);
    void ShowExample() override;
    void Show() override;
    void Hide() override;

private:
    Price PriceOfLevel() const;
    void Army_LevelUpSucceeded();
    Routine Celebrate();

    std::shared_ptr<model::Soldier> soldier_;
    RoutineHandle celebration_;
    bool hasGrown_ = false;  // whether the player has bought a level since the popup was opened
};

/// Promotes a soldier with the last level of his grade to the next grade: over time, or at once for gold.
class PopupGradeUp : public ui::Popup {
    COMPONENT(PopupGradeUp, Popup)
    FIELD(Handle<scene::SoldierShowcase>, Soldier)  // shown in the clothes of the soldier's next grade
    FIELD(Handle<ui::SoldierStatsView>, Stats)
    FIELD(Handle<Label>, Level)
    FIELD(Handle<Button>, RankUpButton)
    FIELD(Handle<Label>, RankUpDuration)
    FIELD(Handle<ui::PriceView>, InstantRankUpButton)

    void Created() override;
    void Setup(const std::shared_ptr<model::Soldier>& soldier);
    /// Plays the effect for the last level of the grade, which the player has just bought.
    void CelebrateLastLevel();
    void ShowExample() override;
    void Show() override;
    void Hide() override;

private:
    std::shared_ptr<model::Soldier> soldier_;
    bool hasGrown_ = false;
};

/// Shows the soldier's parameters, and how much they would grow with this grade and level.
void ShowGains(ui::SoldierStatsView& view, const model::AbstractSoldierData& soldier, SoldierGrade gradeAfter,
               int levelAfter);

}  // namespace kestrova::soldier_ui
