#pragma once

#include "missions/briefing/briefing_reward.h"
#include "missions/vip/vip_campaign_optional_reward.h"
#include "ui/popups/popup.h"

namespace kestrova::missions {

/// Shows the content of the chest of a VIP campaign's stage. The player can collect it after he has won the stage.
class PopupVipCampaignStageReward : public ui::Popup {
    COMPONENT(PopupVipCampaignStageReward, Popup)
    FIELD(Handle<Sprite>, Chest)
    FIELD(Handle<SceneObject>, Rays)  // shown if the chest can be collected
    FIELD(Handle<BriefingReward>, StageReward)
    FIELD(Template, CardName, "card_name")
    FIELD(Handle<Label>, Details)                        // names of all rewards except the cards
    FIELD(Handle<VipCampaignOptionalRewardView>, Bonus)  // shown for the last stage
    FIELD(Handle<Button>, CollectButton)
    FIELD(Handle<SceneObject>, Condition)  // text that says when the chest can be collected

    void Created() override;
    void Setup(VipStageKey stage);
    /// For developers: shows a sample reward with a bonus. Collecting it plays the animation, but changes nothing else.
    void SetupSample();
    void ShowExample() override;

private:
    void ShowReward(const PlayerReward& reward, bool canBeCollected);
    void NameCards(const PlayerReward& reward) const;
    void Collect();
    void Stage_Collected(PlayerReward reward);

    VipStageKey stage_;  // empty for the sample
};

}  // namespace kestrova::missions
