#pragma once

#include "engine/ui/controls.h"
#include "missions/vip/vip_islands.h"
#include "ui/controls/timer_view.h"

namespace kestrova::missions {

/// Shows the bonus of a VIP campaign and the player's progress. The bonus is extra VIP time for winning a stage each
/// day until the campaign ends.
class VipCampaignOptionalRewardView : public Component {
    COMPONENT(VipCampaignOptionalRewardView, Component)
    FIELD(Handle<Label>, VipDuration)
    FIELD(Handle<Label>, MissionsProgress)

    void Show(const model::VipCampaign& campaign);
};

/// Shows a VIP campaign's bonus on the campaign's screen, with its state and the time that is left. A tap opens an
/// explanation.
class VipCampaignOptionalRewardInteractiveView : public Component {
    COMPONENT(VipCampaignOptionalRewardInteractiveView, Component)
    FIELD(Handle<VipCampaignOptionalRewardView>, Reward)
    FIELD(Handle<Label>, RewardStatus)
    FIELD(Handle<ui::TimerView>, Timer)
    FIELD(Handle<SceneObject>, Countdown)
    FIELD(Handle<ui::UITransition>, Appearance)
    FIELD(Handle<Button>, Touch)

    void Created() override;
    /// Hidden if `campaign` isn't the current one.
    void Show(const model::VipCampaign& campaign);

private:
    void ShowState(const model::VipCampaign& campaign, VipBonusState state);
    void Explain();

    VipBonusState state_ = VipBonusState::Hidden;
};

}  // namespace kestrova::missions
