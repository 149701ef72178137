#pragma once

#include "engine/ui/pointer.h"
#include "ui/motion/ui_control_animation.h"

namespace kestrova::ui {

/// The VIP badge of a reward. A tap shows how long the subscription lasts.
class VipSubscriptionRewardView : public Component, public PointerEvents {
    COMPONENT(VipSubscriptionRewardView, Component)
    OPTIONAL(Handle<UIControlAnimation>, InteractionAnimation)

    void SetVipSubscriptionReward(const std::optional<std::string>& vipSubscriptionId);
    void Pressed(Pointer& pointer, bool isDown) override;

private:
    std::string vipSubscriptionId_;
};

}  // namespace kestrova::ui
