#include "missions/vip/popup_vip_campaign_stage_reward.h"

#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/show/progress.h"
#include "ui/show/rewards.h"

namespace kestrova::missions {

REGISTER_COMPONENT(PopupVipCampaignStageReward)

static model::VipCampaignChain& TheChain() { return GameContext::Get<model::Player>().VipCampaignChain; }

void PopupVipCampaignStageReward::Created() {
    Popup::Created();
    Listen(CollectButton->Click, &PopupVipCampaignStageReward::Collect);
}

void PopupVipCampaignStageReward::Setup(VipStageKey key) {
    stage_ = std::move(key);
    const model::VipCampaignStage* stage = FindStage(TheChain(), stage_);
    if (!stage) throw ArgumentError("Specified VIP campaign stage doesn't belongs to any VIP campaign.");
    Chest->Image = GetChestPicture(stage_);
    Briefing about;
    about.Reward = stage->Reward;
    StageReward->Show(about);
    Rays->SetActive(stage->CanRewardBeCollected());
    CollectButton->Object().SetActive(stage->CanRewardBeCollected());
    Condition->SetActive(!stage->CanRewardBeCollected());

    for (const model::VipCampaign& campaign : TheChain().Campaigns()) {
        if (campaign.Id != stage_.CampaignId) continue;
        const bool hasBonus =
            campaign.CurrentStage() && campaign.IsBonusRewardAvailable() && stage == &campaign.Stages.back();
        Bonus->Object().SetActive(hasBonus);
        if (hasBonus) Bonus->Show(campaign);
    }
}

void PopupVipCampaignStageReward::Hide() {
    answers_.Disconnect();
    Popup::Hide();
}

void PopupVipCampaignStageReward::Collect() {
    model::VipCampaignChain& chain = TheChain();
    answers_ =
        chain.StageRewardCollected.Once([this](const PlayerReward& reward) { Stage_Collected(reward); });
    answers_ += chain.RewardCollectFailed.Once([this] { Hide(); });
    chain.CollectReward(stage_.CampaignId, stage_.StageId);
    ui::WaitForAnswer();
}

void PopupVipCampaignStageReward::Stage_Collected(PlayerReward reward) {
    ui::RewardCollectVisualizationSettings from =
        StageReward->Reward->GetRewardCollectVisualizationSettings();
    if (Bonus->Object().IsActiveSelf())
        from.push_back({.RewardComponent = PlayerRewardComponent::VipSubscripton,
                        .FxStartPosition = Bonus->Object().World().Position});
    ui::VisualizeCollect(reward, from);
    Hide();
}

void PopupVipCampaignStageReward::ShowExample() {
    const model::VipCampaign& campaign = TheChain().Campaigns().front();
    Setup({campaign.Id, campaign.Stages.back().Id});
    Show();
}

}  // namespace kestrova::missions
