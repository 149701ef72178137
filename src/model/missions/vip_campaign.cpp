#include "model/missions/vip_campaign.h"

#include "foundation/collections.h"
#include "foundation/errors.h"
#include "foundation/server_time.h"

#include <algorithm>

namespace kestrova::model {

VipCampaignStage::VipCampaignStage(const VipCampaignStageData& data)
    : Id(data.Id),
      Reward(data.Reward),
      IsRewardCollected(data.IsRewardCollected),
      CompletedAt(data.CompletedAt),
      InitialMissionsCount(data.InitialMissionsCount) {
    for (const VipCampaignMissionData& mission : data.Missions)
        Missions.push_back({.Id = mission.Id, .IsCompleted = mission.IsCompleted});
}
bool VipCampaignStage::IsActivated() const {
    return !std::ranges::all_of(Missions, &VipCampaignMission::IsUpcoming);
}
bool VipCampaignStage::IsCompleted() const {
    return std::ranges::any_of(Missions, &VipCampaignMission::IsCompleted);
}
const VipCampaignMission& VipCampaignStage::GetMission(const std::string& id) const {
    const auto found = std::ranges::find(Missions, id, &VipCampaignMission::Id);
    if (found == Missions.end()) throw ArgumentError("There is no VIP mission with id " + id);
    return *found;
}

VipCampaign::VipCampaign(const VipCampaignData& data)
    : Id(data.Id),
      Stages(data.Stages.begin(), data.Stages.end()),
      BonusVipSubscriptionId(data.BonusVipSubscriptionId) {}

int VipCampaign::CurrentStageIndex() const {
    for (int i = int(Stages.size()) - 1; i >= 0; --i)
        if (Stages[std::size_t(i)].IsActivated()) return i;
    return -1;
}
const VipCampaignStage* VipCampaign::CurrentStage() const {
    const int index = CurrentStageIndex();
    return index < 0 ? nullptr : &Stages[std::size_t(index)];
}
VipCampaignStage* VipCampaign::GetStage(const std::string& id) {
    const auto found = std::ranges::find(Stages, id, &VipCampaignStage::Id);
    return found == Stages.end() ? nullptr : &*found;
}
VipCampaignStage* VipCampaign::GetNextStage() {
    const auto next = std::size_t(CurrentStageIndex() + 1);
    return next < Stages.size() ? &Stages[next] : nullptr;
}
int VipCampaign::CompletedStagesCount() const {
    return int(std::ranges::count_if(Stages, &VipCampaignStage::IsCompleted));
}

/// Whether the player has missed a day: each stage must be completed at the latest on the day after the previous one.
bool VipCampaign::IsStageLateToComplete(int stageIndex) const {
    if (stageIndex < 1 || stageIndex >= int(Stages.size())) return false;
    const VipCampaignStage& stage = Stages[std::size_t(stageIndex)];
    const DateTime lastDay = Stages[std::size_t(stageIndex - 1)].CompletedAt.Date() + TimeSpan::Days(1);
    const DateTime completed = stage.IsCompleted() ? stage.CompletedAt : ServerTime::UtcNow();
    return completed - lastDay >= TimeSpan::Days(1);
}
bool VipCampaign::IsBonusRewardAvailable() const {
    if (CompletedStagesCount() < 1) return true;
    for (int i = 0; i <= CurrentStageIndex(); ++i)
        if (IsStageLateToComplete(i)) return false;
    return !Stages.back().IsRewardCollected;
}
TimeSpan VipCampaign::GetTimeBonusRewardStaysAvailable() const {
    if (!IsBonusRewardAvailable()) return {};
    const VipCampaignStage* current = CurrentStage();
    if (CompletedStagesCount() < 1 || !current || current->IsCompleted()) return TimeSpan::Days(1);
    const DateTime now = ServerTime::UtcNow();
    return now.Date() + TimeSpan::Days(1) - now;
}

}  // namespace kestrova::model
