#pragma once

#include "model/army/soldier.h"
#include "scene/soldiers/soldier_showcase.h"
#include "ui/controls/price_view.h"
#include "ui/popups/popup.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::soldier_ui {

/// What a soldier gains with the next level of his grade, and what it costs in experience.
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
    bool hasGrown_ = false;  // since it was opened
};

/// At the end of his grade a soldier rises to the next one: over time, or at once for gold.
class PopupGradeUp : public ui::Popup {
    COMPONENT(PopupGradeUp, Popup)
    FIELD(Handle<scene::SoldierShowcase>, Soldier)  // as he will be
    FIELD(Handle<ui::SoldierStatsView>, Stats)
    FIELD(Handle<Label>, Level)
    FIELD(Handle<Button>, RankUpButton)
    FIELD(Handle<Label>, RankUpDuration)
    FIELD(Handle<ui::PriceView>, InstantRankUpButton)

    void Created() override;
    void Setup(const std::shared_ptr<model::Soldier>& soldier);
    void WelcomeLastLevel();  // it has just been reached
    void ShowExample() override;
    void Show() override;
    void Hide() override;

private:
    std::shared_ptr<model::Soldier> soldier_;
    bool hasGrown_ = false;
};

/// His parameters now, and what they gain until he has this grade and level.
void ShowGains(ui::SoldierStatsView& view, const model::AbstractSoldierData& soldier, SoldierGrade gradeAfter,
               int levelAfter);

}  // namespace kestrova::soldier_ui
