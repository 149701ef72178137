#pragma once

#include "missions/briefing/briefing_reward.h"
#include "missions/vip/vip_campaign_optional_reward.h"
#include "ui/popups/popup.h"

namespace kestrova::missions {

/// What the chest of a VIP stage holds. It is collected here once the stage is won.
class PopupVipCampaignStageReward : public ui::Popup {
    COMPONENT(PopupVipCampaignStageReward, Popup)
    FIELD(Handle<Sprite>, Chest)
    FIELD(Handle<SceneObject>, Rays)  // behind one that may be opened
    FIELD(Handle<BriefingReward>, StageReward)
    FIELD(Template, CardName, "card_name")
    FIELD(Handle<Label>, Details)                        // what else it holds, by name
    FIELD(Handle<VipCampaignOptionalRewardView>, Bonus)  // of the last stage
    FIELD(Handle<Button>, CollectButton)
    FIELD(Handle<SceneObject>, Condition)  // why it cannot be collected yet

    void Created() override;
    void Setup(VipStageKey stage);
    /// For developers: one of each kind of reward, and a bonus. Collecting it is only seen.
    void SetupSample();
    void ShowExample() override;

private:
    void ShowReward(const PlayerReward& reward, bool canBeCollected);
    void NameCards(const PlayerReward& reward) const;
    void Collect();
    void Stage_Collected(PlayerReward reward);

    VipStageKey stage_;  // of a sample: empty
};

}  // namespace kestrova::missions
