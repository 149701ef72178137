#pragma once

#include "model/army/soldier.h"
#include "scene/soldiers/soldier_avatar_with_stars.h"
#include "ui/controls/price_view.h"
#include "ui/controls/timer_view.h"
#include "ui/skills/skill_icon.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::soldier_ui {

ENUM(TroopersListPreviewMode, ShowOfForce = 1, SelectForTraining)

/// What a soldier does now, how long it takes, and the one thing that the player can do about it.
class UISoldierStateControl : public Component {
    COMPONENT(UISoldierStateControl, Component)
    FIELD(Handle<Slider>, Progress)
    FIELD(Handle<ui::TimerView>, StateText)
    FIELD(Handle<Button>, AboutButton)
    FIELD(Handle<Button>, ActionButton)  // into the squad, or out of it
    FIELD(Handle<Label>, ActionCaption)
    FIELD(Handle<ui::PriceView>, BuyButton)  // ends his healing or training

    void Created() override;
    void SetSoldier(const std::shared_ptr<model::Soldier>& soldier);
    void Frame() override;

private:
    std::shared_ptr<model::Soldier> soldier_;
    std::shared_ptr<const model::CompletableTimer> process_;  // null: he is idle
};

/// A line in the list of troopers: a soldier, room for one, or room that the base does not have yet.
class TroopersListRow : public Component {
    COMPONENT(TroopersListRow, Component)
    FIELD(Handle<SceneObject>, SoldierSlot)
    FIELD(Handle<SceneObject>, FreeSlot)
    FIELD(Handle<SceneObject>, LockedSlot)
    FIELD(Handle<Label>, LevelRequired)
    FIELD(Handle<scene::SoldierAvatarWithStars>, Avatar)
    FIELD(Handle<Sprite>, ClassIcon)
    FIELD(Handle<Label>, SoldierName)
    FIELD(Handle<Label>, KillsCount)
    FIELD(Handle<Label>, TrainingLevel)
    FIELD(Handle<ui::SoldierExperienceView>, Experience)
    FIELD(Handle<SceneObject>, LevelingBadge)  // he can have his next level
    FIELD(std::vector<Handle<ui::SkillIcon>>, Skills)
    FIELD(std::vector<Handle<SceneObject>>, SkillLocks)
    FIELD(Handle<UISoldierStateControl>, StateControl)
    FIELD(Handle<Button>, TrainButton)
    FIELD(Handle<SceneObject>, StarsPlace)  // gives way while he rises to the next one
    FIELD(Handle<Slider>, EvolutionProgress)
    FIELD(Handle<ui::TimerView>, EvolutionTimer)

    Event<TroopersListRow&> Selected;

    void Created() override;
    void Frame() override;
    void ShowSoldier(const std::shared_ptr<model::Soldier>& soldier, TroopersListPreviewMode mode);
    void ShowFree();
    void ShowLocked(int level);

    const std::shared_ptr<model::Soldier>& Soldier() const { return soldier_; }  // null: nobody
    bool IsLocked() const { return LockedSlot->IsActiveSelf(); }

private:
    void ShowKind(const Handle<SceneObject>& kind) const;
    void ShowSkills() const;

    std::shared_ptr<model::Soldier> soldier_;
    std::shared_ptr<const model::SoldierGradeEvolution> evolution_;  // his own, while it runs
};

}  // namespace kestrova::soldier_ui
