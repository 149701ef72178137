#pragma once

#include "engine/ui/controls.h"
#include "ui/skills/skill_view.h"

namespace kestrova::soldier_ui {

/// Shutters that hide a slot while the server sends the card that was bought for it.
class SkillBuyView : public Component {
    COMPONENT(SkillBuyView, Component)
    FIELD(Handle<Sprite>, LeftDoor)
    FIELD(Handle<Sprite>, RightDoor)

    void Close(bool isInstant);
    void Open();  // what is closing closes first

private:
    void Slide(float from, float to, std::function<void()> done);
    void ShowShare(float closed);

    bool isClosing_ = false;
    bool mustOpen_ = false;
};

/// A place for a card on the screen. One that is locked says from which level on it opens.
class SkillSlotView : public Component, public PointerEvents {
    COMPONENT(SkillSlotView, Component)
    OPTIONAL(Handle<Label>, LevelLabel)
    OPTIONAL(Handle<SceneObject>, LockedSprite)
    OPTIONAL(Handle<SkillBuyView>, Doors)

    int SlotIndex = -1;
    Handle<ui::SkillView> Card;  // it may be on its way
    Event<SkillSlotView&> Selected;

    void SetLocked(std::optional<int> unlockLevel);  // none: it is open
    bool IsLocked() const { return isLocked_; }
    void SetWaiting(bool isWaiting, bool isInstant);  // for a card that was bought
    bool IsWaiting() const { return isWaiting_; }
    void Clicked(Pointer&) override { Selected.Raise(*this); }

private:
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

/// The ground around slots: a card that is let go there returns.
class SkillsGround : public Component {
    COMPONENT(SkillsGround, Component)
};

}  // namespace kestrova::soldier_ui
