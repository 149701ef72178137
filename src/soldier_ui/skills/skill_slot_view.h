#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/controls.h"
#include "ui/skills/skill_view.h"

namespace kestrova::soldier_ui {

/// Shutters that hide a slot while the server sends the card that was bought for it. They close over the empty place, and
/// nobody sees the card before they open.
class SkillBuyView : public Component {
    COMPONENT(SkillBuyView, Component)
    FIELD(Handle<Sprite>, LeftDoor)
    FIELD(Handle<Sprite>, RightDoor)

    Event<> Opening;

    void Close(bool isInstant);
    void Open();  // what is closing closes first
    void Remove();
    bool IsHiding() const { return isHiding_; }  // until they open

private:
    Routine Play(bool isShutAlready);
    void Slide(float from, float to);

    RoutineHandle play_;
    bool isHiding_ = false, mustOpen_ = false;
};

/// A place for a card on the screen. One that is locked says from which level on it opens.
class SkillSlotView : public Component, public PointerEvents {
    COMPONENT(SkillSlotView, Component)
    OPTIONAL(Handle<Label>, LevelLabel)
    OPTIONAL(Handle<SceneObject>, LockedSprite)
    OPTIONAL(Handle<SceneObject>, Invitation)  // while it is open: a tap buys a card for it
    OPTIONAL(Handle<SkillBuyView>, Doors)
    FIELD(Template, BoughtCard, "bought_card")

    int SlotIndex = -1;
    Handle<ui::SkillView> Card;  // it may be on its way
    Event<SkillSlotView&> Selected;
    Event<> TappedTooEarly;  // while it waits for a tap that buys a card

    void Created() override;
    void SetLocked(std::optional<int> unlockLevel);  // none: it is open
    bool IsLocked() const { return isLocked_; }
    void SetWaiting(bool isWaiting, bool isInstant);  // for a card that was bought
    /// The card, in a light that fits it, once no window covers it.
    void Celebrate() { StartRoutine(CelebrateInSight()); }
    bool IsWaiting() const { return isWaiting_; }
    bool IsBehindDoors() const { return Doors && Doors->IsHiding(); }
    void Clicked(Pointer&) override { Selected.Raise(*this); }
    void Missed() override;

private:
    Routine Reveal();
    Routine CelebrateInSight();

    bool isLocked_ = false;
    bool isWaiting_ = false;
};

/// Two cards have become one: two stars run into each other. It ends by itself.
class SkillMergeFX : public Component {
    COMPONENT(SkillMergeFX, Component)
    FIELD(Handle<Sprite>, Glow)
    FIELD(Handle<SceneObject>, LeftPart)
    FIELD(Handle<SceneObject>, RightPart)

    void Enabled() override;
};

/// The window around slots: a card that is let go on it, or on anything in it, returns.
class SkillsGround : public Component {
    COMPONENT(SkillsGround, Component)
};

}  // namespace kestrova::soldier_ui
