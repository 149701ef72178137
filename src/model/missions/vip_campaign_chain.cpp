#include "model/missions/vip_campaign_chain.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/collections.h"
#include "foundation/game/reward_utils.h"
#include "foundation/logger.h"
#include "model/ask.h"
#include "model/lost_request.h"
#include "model/player/income_analytics.h"
#include "model/player/player.h"

namespace kestrova::model {

const std::vector<VipCampaign>& VipCampaignChain::Campaigns() const {
    if (!isInitialized_) throw InvalidOperationError("VIP campaign chain is not initialized yet.");
    return campaigns_;
}
int VipCampaignChain::CurrentCampaignIndex() const {
    if (!isInitialized_) return -1;
    for (int i = int(campaigns_.size()) - 1; i >= 0; --i)
        if (campaigns_[std::size_t(i)].CurrentStage()) return i;
    return -1;
}
const VipCampaign* VipCampaignChain::CurrentCampaign() const {
    const int index = CurrentCampaignIndex();
    return index < 0 ? nullptr : &campaigns_[std::size_t(index)];
}
const VipCampaignStage* VipCampaignChain::CurrentStage() const {
    const VipCampaign* campaign = CurrentCampaign();
    return campaign ? campaign->CurrentStage() : nullptr;
}
std::optional<configuration::VipCampaignPlace> VipCampaignChain::CurrentPlace() const {
    const VipCampaignStage* stage = CurrentStage();
    if (!stage) return {};
    return configuration::VipCampaignPlace{CurrentCampaignIndex(), CurrentCampaign()->Id, stage->Id,
                                           stage->IsCompleted()};
}
int VipCampaignChain::AvailableStageRewardsCount() const {
    int count = 0;
    if (isInitialized_)
        for (const VipCampaign& campaign : campaigns_)
            count += int(std::ranges::count_if(campaign.Stages, &VipCampaignStage::CanRewardBeCollected));
    return count;
}
bool VipCampaignChain::CanInitiateMission() const {
    const VipCampaignStage* stage = CurrentStage();
    return stage && (player_.VipSubscription().IsActive() || !stage->IsCompleted());
}

bool VipCampaignChain::GetProgress(int count, const std::string& vipCampaignId,
                                   const std::string& stageId) const {
    if (count != count_) return count_ < count;
    const int campaign =
        FindIndex(Campaigns(), [&](const VipCampaign& each) { return each.Id == vipCampaignId; });
    if (campaign != CurrentCampaignIndex()) return CurrentCampaignIndex() < campaign;
    if (campaign < 0) return false;
    const VipCampaign& current = campaigns_[std::size_t(campaign)];
    return current.CurrentStageIndex() <=
           FindIndex(current.Stages, [&](const VipCampaignStage& each) { return each.Id == stageId; });
}

void VipCampaignChain::UpdateData(const VipCampaignProgressData& data) {
    isInitialized_ = data.IsInitialized;
    count_ = data.Count;
    if (!isInitialized_) return;
    campaigns_ = std::vector<VipCampaign>(data.VipCampaigns.begin(), data.VipCampaigns.end());
    const VipCampaign* current = CurrentCampaign();
    if (!current) return;
    auto& stage =
        campaigns_[std::size_t(CurrentCampaignIndex())].Stages[std::size_t(current->CurrentStageIndex())];
    for (VipCampaignMission& mission : stage.Missions)
        mission.MissionSummary = FindMissionSummary(storage_.Entity(), mission.Id);
    if (!stage.IsCompleted()) return;
    if (VipCampaignStage* next = GetNextStage()) next->GenerateUpcomingMissions();
}

VipCampaignStage* VipCampaignChain::GetNextStage() {
    const auto index = std::size_t(CurrentCampaignIndex());
    if (VipCampaignStage* next = campaigns_[index].GetNextStage()) return next;
    const bool hasNext = index + 1 < campaigns_.size() && !campaigns_[index + 1].Stages.empty();
    return hasNext ? &campaigns_[index + 1].Stages.front() : nullptr;
}

void VipCampaignChain::GoToBattleLocation(const BattlePreparingState& state) {
    SelectMission({BattleType::VipCampaignMission, state->MissionId});
    BattleLauncher::GoToBattleLocation(state);
}

void VipCampaignChain::CollectReward(const std::string& vipCampaignId, const std::string& stageId) {
    lost_ = WhenRequestLost(player_, [this] { RewardCollectFailed.Raise(); });
    Ask(answers_, component_.CollectStageReward(vipCampaignId, stageId),
        [this, vipCampaignId, stageId](const CollectRewardOperationEventArgs& answer) {
            Reward_Collected(vipCampaignId, stageId, answer);
        });
}

void VipCampaignChain::Reward_Collected(const std::string& vipCampaignId, const std::string& stageId,
                                        const CollectRewardOperationEventArgs& answer) {
    lost_.Disconnect();
    if (answer.Rewards.size() != 1) {
        Logger::LogError("Vip campaign with multiple or zero rewards is not supported.");
        return RewardCollectFailed.Raise();
    }
    for (VipCampaign& campaign : campaigns_)
        if (campaign.Id == vipCampaignId)
            if (VipCampaignStage* stage = campaign.GetStage(stageId)) stage->IsRewardCollected = true;
    player_.Resources.SetResources(answer);
    const PlayerReward reward = answer.Rewards.front();
    if (HasVipSubscription(reward) && answer.VipSubscription) {
        player_.SetAndUpdateVipSubscriptionFromReward(*answer.VipSubscription);
        AnalyticLogger::LogVipSubscription(
            GameConfigProvider().GetVipSudscriptionDuration(answer.VipSubscription->Id),
            AnalyticLogger::VipSubscriptionActivationSource::battleReward);
    }
    player_.Army.UpdateCards(answer.Arsenal, answer.SkillTemporaryItems);
    StageRewardCollected.Raise(reward);
    IncomeAnalytics::LogVipCampaignReward(player_, reward);
}

}  // namespace kestrova::model
