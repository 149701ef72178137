#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/controls.h"
#include "ui/skills/skill_view.h"

namespace kestrova::soldier_ui {

/// Shutters that close over an empty slot when the player buys a card for it. They open when the server has sent the
/// card.
class SkillBuyView : public Component {
    COMPONENT(SkillBuyView, Component)
    FIELD(Handle<Sprite>, LeftDoor)
    FIELD(Handle<Sprite>, RightDoor)

    Event<> Opening;

    void Close(bool isInstant);
    void Open();  // finishes a running closing animation first
    void Remove();
    /// Whether the shutters hide the slot; false as soon as they begin to open.
    bool IsHiding() const { return isHiding_; }

private:
    Routine Play(bool isShutAlready);
    void Slide(float from, float to);

    RoutineHandle play_;
    bool isHiding_ = false, mustOpen_ = false;
};

/// A slot for a card. A locked slot shows the level that unlocks it.
class SkillSlotView : public Component, public PointerEvents {
    COMPONENT(SkillSlotView, Component)
    OPTIONAL(Handle<Label>, LevelLabel)
    OPTIONAL(Handle<SceneObject>, LockedSprite)
    OPTIONAL(Handle<SceneObject>, Invitation)  // shown while the slot is unlocked: a tap buys a card
    OPTIONAL(Handle<SkillBuyView>, Doors)
    FIELD(Template, BoughtCard, "bought_card")

    int SlotIndex = -1;
    Handle<ui::SkillView> Card;  // may still be moving to the slot
    Event<SkillSlotView&> Selected;
    /// Raised when a tap that would have bought a card was ignored because it came too early.
    Event<> TappedTooEarly;

    void Created() override;
    void SetLocked(std::optional<int> unlockLevel);  // empty: unlocked
    bool IsLocked() const { return isLocked_; }
    /// `isWaiting`: whether a bought card is still missing; then the shutters are closed.
    void SetWaiting(bool isWaiting, bool isInstant);
    /// Plays an effect for the card's grade, as soon as no other popup covers the slot.
    void Celebrate() { StartRoutine(CelebrateInSight()); }
    bool IsWaiting() const { return isWaiting_; }
    bool IsBehindDoors() const { return Doors && Doors->IsHiding(); }
    void Clicked(Pointer&) override { Selected.Raise(*this); }
    void TapIgnored() override;

private:
    Routine Reveal();
    Routine CelebrateInSight();

    bool isLocked_ = false;
    bool isWaiting_ = false;
};

/// The effect when two cards have merged: two stars collide. It destroys itself.
class SkillMergeFX : public Component {
    COMPONENT(SkillMergeFX, Component)
    FIELD(Handle<Sprite>, Glow)
    FIELD(Handle<SceneObject>, LeftPart)
    FIELD(Handle<SceneObject>, RightPart)

    void Enabled() override;
};

/// Marks the window around the slots. A card that is dropped there returns to its slot.
class SkillsGround : public Component {
    COMPONENT(SkillsGround, Component)
};

}  // namespace kestrova::soldier_ui
