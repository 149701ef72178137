#pragma once

#include "base/rooms/appearing_object.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::base {

/// The luxury of the base: flags, carpets and golden trainers are there as long as the player is a VIP. Trainers stay
/// until nobody needs them any more.
class VipEnvironmentController : public Component {
    COMPONENT(VipEnvironmentController, Component)
    FIELD(std::vector<Handle<AnimatedAppearingGameObject>>, Things)
    FIELD(std::vector<Handle<AnimatedAppearingGameObject>>, Trainers)

    void FirstFrame() override;
    void Frame() override;

private:
    int NeededTrainers() const;
    void ShowTrainers(int count) const;

    model::Player* player_ = nullptr;  // none: somebody looks at the base alone
    bool isOn_ = false;
};

}  // namespace kestrova::base
