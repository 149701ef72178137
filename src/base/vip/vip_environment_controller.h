#pragma once

#include "base/rooms/appearing_object.h"
#include "scene/slots/soldier_slot.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::base {

/// Shows the VIP decorations of the base (flags, carpets and golden trainers) while the player has a VIP subscription.
/// Presents them to the player when the subscription begins. After its end, a trainer stays until its soldier has
/// finished training.
class VipEnvironmentController : public Component {
    COMPONENT(VipEnvironmentController, Component)
    FIELD(Handle<AnimatedAppearingGameObject>, Flags)   // at the recruitment field
    FIELD(Handle<AnimatedAppearingGameObject>, Luxury)  // the decorations in the rooms
    FIELD(std::vector<Handle<AnimatedAppearingGameObject>>, Trainers)

    void FirstFrame() override;
    void Frame() override;

private:
    bool IsVip() const;
    void SaveSeenState() const;
    void ShowEverything() const;
    void ShowTrainers() const;
    Routine Present();
    Routine HideDuringFade();

    model::Player* player_ = nullptr;  // null if the scene was opened without the game
    bool isOn_ = false;
    /// Whether the subscription began before the base was loaded, and the player hasn't seen the decorations yet.
    bool mustPresentLater_ = false;
};

/// Locks a golden trainer without a VIP subscription, unless a soldier began to train there before its end.
class VipSubscriptionSoldierSlotLock : public scene::SoldierSlotLock {
    COMPONENT(VipSubscriptionSoldierSlotLock, SoldierSlotLock)
    FIELD(int, Trainer)  // index of the golden trainer

    bool IsLocked() const override;
};

}  // namespace kestrova::base
