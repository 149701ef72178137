#pragma once

#include "engine/ui/controls.h"
#include "missions/vip/vip_islands.h"
#include "ui/controls/timer_view.h"

namespace kestrova::missions {

/// The subscription that the punctual get at the end of a VIP campaign, and how far they are.
class VipCampaignOptionalRewardView : public Component {
    COMPONENT(VipCampaignOptionalRewardView, Component)
    FIELD(Handle<Label>, VipDuration)
    FIELD(Handle<Label>, MissionsProgress)

    void Show(const model::VipCampaign& campaign);
};

/// The same below the islands, with what is to be done for it. A tap explains it.
class VipCampaignOptionalRewardInteractiveView : public Component {
    COMPONENT(VipCampaignOptionalRewardInteractiveView, Component)
    FIELD(Handle<VipCampaignOptionalRewardView>, Reward)
    FIELD(Handle<Label>, RewardStatus)
    FIELD(Handle<ui::TimerView>, Timer)
    FIELD(Handle<SceneObject>, Countdown)
    FIELD(Handle<ui::UITransition>, Appearance)
    FIELD(Handle<Button>, Touch)

    void Created() override;
    /// Another campaign than the current one has nothing to offer.
    void Show(const model::VipCampaign& campaign);

private:
    void ShowState(const model::VipCampaign& campaign, VipBonusState state);
    void Explain();

    VipBonusState state_ = VipBonusState::Hidden;
};

}  // namespace kestrova::missions
