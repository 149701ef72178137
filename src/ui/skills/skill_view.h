#pragma once

#include "engine/singleton.h"
#include "engine/ui/pointer.h"
#include "ui/controls/timer_view.h"
#include "ui/skills/skill_icon.h"

#include <optional>

namespace kestrova::ui {

/// The panel above all grids of cards. Cards become its children while they move.
class SkillMovementPanel : public Singleton<SkillMovementPanel> {
    COMPONENT(SkillMovementPanel, Component)
};

/// Raises SkillOver when the player drags a card over its object, and when the card leaves it.
class SkillHoverHandler : public Component {
    COMPONENT(SkillHoverHandler, Component)
    Event<bool> SkillOver;
};

/// A skill card. The player can tap it. If IsDraggable, he can also pick it up, by holding it or by moving his finger.
class SkillView : public SkillIcon, public PointerEvents {
    COMPONENT(SkillView, SkillIcon)
    FIELD(bool, IsDraggable)
    OPTIONAL(Handle<Widget>, Card)  // turns pale if the soldier can't use the card
    OPTIONAL(Handle<Label>, LevelLabel)
    OPTIONAL(Handle<Label>, SoldierLevelLabel)
    OPTIONAL(Handle<SceneObject>, LockerIcon)
    OPTIONAL(Handle<SceneObject>, Highlight)
    OPTIONAL(Handle<TimerView>, EvolutionTimer)
    bool IsInteractive = true;

    Event<SkillView&> Selected;  // the player has picked the card up
    Event<SkillView&> Tapped;
    /// The player has dropped the card, which stays in this place until GlideTo moves it to a slot
    Event<SkillView&> Dropped;

    void SetHighlighted(bool isHighlighted);
    void ShowEvolutionTimer(const std::shared_ptr<const ITimer>& timer);  // null hides it
    /// `requiredSoldierLevel`: shown on an unavailable card, if the soldier will be able to use it from this level on.
    void SetAvailable(bool isAvailable, std::optional<int> requiredSoldierLevel = {});
    void GlideTo(SceneObject& slot);
    bool IsHeld() const { return isHeld_; }
    /// True while the player drags the card, or while it glides to a slot
    bool IsLifted() const { return isLifted_; }

    void Disabled() override { isHeld_ = false; }
    void Pressed(Pointer& pointer, bool isDown) override;
    void Dragged(Pointer& pointer) override;
    void Clicked(Pointer& pointer) override;

protected:
    void UpdateView() override;

private:
    void PickUp();
    void Lift();
    void Hover(Handle<SkillHoverHandler> place);

    Handle<SkillHoverHandler> hovered_;
    RoutineHandle hold_;
    bool isHeld_ = false;
    bool isLifted_ = false;
};

}  // namespace kestrova::ui
