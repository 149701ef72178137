#pragma once

#include "model/army/soldier.h"
#include "scene/soldiers/soldier_avatar_with_stars.h"
#include "ui/controls/price_view.h"
#include "ui/controls/timer_view.h"
#include "ui/skills/skill_icon.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::soldier_ui {

ENUM(TroopersListPreviewMode, ShowOfForce = 1, SelectForTraining)

/// A soldier's state with its remaining time, and a button: to add him to the squad or remove him, or to complete his
/// healing or training.
class UISoldierStateControl : public Component {
    COMPONENT(UISoldierStateControl, Component)
    FIELD(Handle<Slider>, Progress)
    FIELD(Handle<ui::TimerView>, StateText)
    FIELD(Handle<Button>, AboutButton)
    FIELD(Handle<Button>, ActionButton)  // adds the soldier to the squad or removes him
    FIELD(Handle<Label>, ActionCaption)
    FIELD(Handle<ui::PriceView>, BuyButton)  // completes the soldier's healing or training

    void Created() override;
    void SetSoldier(const std::shared_ptr<model::Soldier>& soldier);
    void Frame() override;

private:
    std::shared_ptr<model::Soldier> soldier_;
    std::shared_ptr<const model::CompletableTimer> process_;  // the soldier's healing or training, or null
};

/// A row in the list of soldiers: a soldier, a free bed, or a bed that the player hasn't bought yet.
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
    FIELD(Handle<SceneObject>, LevelingBadge)  // shown if the player can buy the soldier's next level
    FIELD(std::vector<Handle<ui::SkillIcon>>, Skills)
    FIELD(std::vector<Handle<SceneObject>>, SkillLocks)
    FIELD(Handle<UISoldierStateControl>, StateControl)
    FIELD(Handle<Button>, TrainButton)
    FIELD(Handle<SceneObject>, StarsPlace)  // hidden while the soldier evolves to the next grade
    FIELD(Handle<Slider>, EvolutionProgress)
    FIELD(Handle<ui::TimerView>, EvolutionTimer)

    Event<TroopersListRow&> Selected;

    void Created() override;
    void Frame() override;
    void ShowSoldier(const std::shared_ptr<model::Soldier>& soldier, TroopersListPreviewMode mode);
    void ShowFree();
    void ShowLocked(int level);

    /// Null if the row shows a bed.
    const std::shared_ptr<model::Soldier>& Soldier() const { return soldier_; }
    bool IsLocked() const { return LockedSlot->IsActiveSelf(); }

private:
    void ShowKind(const Handle<SceneObject>& kind) const;
    void ShowSkills() const;

    std::shared_ptr<model::Soldier> soldier_;
    /// The running evolution of this soldier, or null.
    std::shared_ptr<const model::SoldierGradeEvolution> evolution_;
};

}  // namespace kestrova::soldier_ui
