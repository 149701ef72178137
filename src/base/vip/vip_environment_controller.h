#pragma once

#include "base/rooms/appearing_object.h"
#include "scene/slots/soldier_slot.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::base {

/// The luxury of the base: flags, carpets and golden trainers are there as long as the player is a VIP. When that begins,
/// the camera shows it to him, however late he comes home. Trainers stay until nobody needs them any more.
class VipEnvironmentController : public Component {
    COMPONENT(VipEnvironmentController, Component)
    FIELD(Handle<AnimatedAppearingGameObject>, Flags)   // among the recruits
    FIELD(Handle<AnimatedAppearingGameObject>, Luxury)  // in the rooms
    FIELD(std::vector<Handle<AnimatedAppearingGameObject>>, Trainers)

    void FirstFrame() override;
    void Frame() override;

private:
    bool IsVip() const;
    void RememberIt() const;
    void ShowEverything() const;
    void ShowTrainers() const;
    Routine Present();
    Routine VanishInTheDark();

    model::Player* player_ = nullptr;  // none: somebody looks at the base alone
    bool isOn_ = false;
    bool hasMissedIt_ = false;  // he became a VIP before this base opened, and has seen nothing of it
};

/// A golden trainer is for VIPs, and for whoever began to train while the player was one.
class VipSubscriptionSoldierSlotLock : public scene::SoldierSlotLock {
    COMPONENT(VipSubscriptionSoldierSlotLock, SoldierSlotLock)
    FIELD(int, Trainer)  // which of them

    bool IsLocked() const override;
};

}  // namespace kestrova::base
