#pragma once

#include "foundation/event.h"
#include "records/missions_data.h"

namespace kestrova::model {

/// A mission of a VIP campaign. One without an id will come with its stage.
struct VipCampaignMission {
    std::string Id;
    bool IsCompleted = false;
    std::shared_ptr<const model::MissionSummary> MissionSummary;  // of the current stage only

    bool IsUpcoming() const { return Id.empty(); }
};

/// A day of a VIP campaign: a few missions, of which one must be won, and a reward.
struct VipCampaignStage {
    explicit VipCampaignStage(const VipCampaignStageData& data);

    std::string Id;
    std::vector<VipCampaignMission> Missions;
    PlayerReward Reward;
    bool IsRewardCollected;
    DateTime CompletedAt;
    int InitialMissionsCount;

    bool IsActivated() const;  // the server has sent missions
    bool IsCompleted() const;
    bool CanRewardBeCollected() const { return IsCompleted() && !IsRewardCollected; }
    void GenerateUpcomingMissions() { Missions.assign(std::size_t(InitialMissionsCount), {}); }
    const VipCampaignMission& GetMission(const std::string& id) const;  // none: ArgumentError
};

/// Stages for as many days. Whoever keeps the pace gets a subscription at the end.
struct VipCampaign {
    explicit VipCampaign(const VipCampaignData& data);

    std::string Id;  // also the key of its name
    std::vector<VipCampaignStage> Stages;
    std::string BonusVipSubscriptionId;

    int CurrentStageIndex() const;  // the last one that is activated; none: -1
    const VipCampaignStage* CurrentStage() const;
    VipCampaignStage* GetStage(const std::string& id);  // none: null
    VipCampaignStage* GetNextStage();                   // likewise
    int CompletedStagesCount() const;

    bool IsStageLateToComplete(int stageIndex) const;
    bool IsBonusRewardAvailable() const;
    TimeSpan GetTimeBonusRewardStaysAvailable() const;
};

}  // namespace kestrova::model
