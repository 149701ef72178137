#pragma once

#include "soldier_ui/skills/skill_details.h"
#include "soldier_ui/skills/skills_grids_manager.h"
#include "ui/controls/completable_progress_control.h"
#include "ui/popups/popup.h"
#include "ui/show/skills.h"

namespace kestrova::soldier_ui {

/// Shows what a card can do. The player can also improve his own cards here.
class PopupSkillInfo : public ui::Popup {
    COMPONENT(PopupSkillInfo, Popup)
    FIELD(Handle<Widget>, Window)
    FIELD(Handle<Sprite>, Rays)  // shine behind the card, in the colour of its grade
    FIELD(Handle<ui::SkillView>, SkillCard)
    FIELD(Template, CelebrationEffect, "skill_merge_fx")  // played for a new level or grade
    FIELD(Handle<SkillParametersView>, Parameters)
    FIELD(Handle<SceneObject>, Improvements)
    FIELD(Template, ImprovementRow, "skill_improvement_row")
    FIELD(Handle<SceneObject>, SoldierClasses)
    FIELD(Handle<SceneObject>, ClassRows)
    FIELD(Template, ClassRow, "trooper_class_info")
    /// The parent of all widgets that show and improve the card's level. Hidden for cards that the player can't
    /// improve.
    FIELD(Handle<SceneObject>, LevelProgress)
    FIELD(Handle<Label>, LevelLabel)
    FIELD(Handle<Slider>, LevelBar)
    FIELD(Handle<Label>, LevelBarLabel)
    FIELD(Handle<ui::PriceView>, LevelUpButton)
    FIELD(Handle<SceneObject>, Evolution)
    FIELD(Handle<ui::PriceView>, EvolutionButton)
    FIELD(Handle<Button>, EvolutionTimerButton)
    FIELD(Handle<Label>, EvolutionTimer)
    FIELD(Handle<ui::UICompletableProgressControl>, EvolutionInProgress)

    void Created() override;
    void Setup(const model::SkillPointer& skill);  // shows a card without buttons to improve it
    void Setup(SkillsGridsManager& grids, int slotIndex);
    void Show() override;
    void ShowExample() override;

private:
    void Refresh();
    void ShowLevel() const;
    void ShowActions() const;
    void LevelUp();
    void Evolve();
    void CompleteEvolution();

    model::SkillPointer skill_;
    Handle<SkillsGridsManager> grids_;
    int slotIndex_ = -1;
    float height_ = 0;  // height of the window while LevelProgress is visible
};

void ShowSkillInfo(SkillsGridsManager& grids, int slotIndex);

}  // namespace kestrova::soldier_ui
