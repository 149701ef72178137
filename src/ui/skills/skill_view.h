#pragma once

#include "engine/singleton.h"
#include "engine/ui/pointer.h"
#include "ui/controls/timer_view.h"
#include "ui/skills/skill_icon.h"

#include <optional>

namespace kestrova::ui {

/// Above all grids: cards travel here.
class SkillMovementPanel : public Singleton<SkillMovementPanel> {
    COMPONENT(SkillMovementPanel, Component)
};

/// Hears of a card that is carried over it.
class SkillHoverHandler : public Component {
    COMPONENT(SkillHoverHandler, Component)
    Event<bool> SkillOver;
};

/// A skill card. It can be tapped, and picked up after a moment or when the finger moves.
class SkillView : public SkillIcon, public PointerEvents {
    COMPONENT(SkillView, SkillIcon)
    FIELD(bool, IsDraggable)
    OPTIONAL(Handle<Widget>, Card)  // what turns pale when the soldier cannot use it
    OPTIONAL(Handle<Label>, LevelLabel)
    OPTIONAL(Handle<Label>, SoldierLevelLabel)
    OPTIONAL(Handle<SceneObject>, LockerIcon)
    OPTIONAL(Handle<SceneObject>, Highlight)
    OPTIONAL(Handle<TimerView>, EvolutionTimer)
    bool IsInteractive = true;

    Event<SkillView&> Selected;  // picked up
    Event<SkillView&> Tapped;
    Event<SkillView&> Dropped;  // it stays where it was let go: GlideTo brings it home

    void SetHighlighted(bool isHighlighted);
    void ShowEvolutionTimer(const std::shared_ptr<const ITimer>& timer);  // null hides it
    /// A card that the soldier cannot use says from which level on he can, if ever.
    void SetAvailable(bool isAvailable, std::optional<int> requiredSoldierLevel = {});
    void GlideTo(SceneObject& slot);
    bool IsHeld() const { return isHeld_; }
    bool IsLifted() const { return isLifted_; }  // it is carried or glides home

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
