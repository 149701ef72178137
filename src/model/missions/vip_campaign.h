#pragma once

#include "foundation/event.h"
#include "records/missions_data.h"

namespace kestrova::model {

/// A mission of a VIP campaign. Its Id is empty until the stage is activated.
struct VipCampaignMission {
    std::string Id;
    bool IsCompleted = false;
    /// Only set for missions of the current stage
    std::shared_ptr<const model::MissionSummary> MissionSummary;

    bool IsUpcoming() const { return Id.empty(); }
};

/// A stage of a VIP campaign, for one day. The player must win one of its missions to get the reward.
struct VipCampaignStage {
    explicit VipCampaignStage(const VipCampaignStageData& data);

    std::string Id;
    std::vector<VipCampaignMission> Missions;
    PlayerReward Reward;
    bool IsRewardCollected;
    DateTime CompletedAt;
    int InitialMissionsCount;

    bool IsActivated() const;  // whether the server has sent the stage's missions
    bool IsCompleted() const;
    bool CanRewardBeCollected() const { return IsCompleted() && !IsRewardCollected; }
    void GenerateUpcomingMissions() { Missions.assign(std::size_t(InitialMissionsCount), {}); }
    /// Throws ArgumentError if the stage has no such mission.
    const VipCampaignMission& GetMission(const std::string& id) const;
};

/// A VIP campaign with a stage for each day. A player who misses no day gets a VIP subscription at the end.
struct VipCampaign {
    explicit VipCampaign(const VipCampaignData& data);

    std::string Id;  // also the text key of its name
    std::vector<VipCampaignStage> Stages;
    std::string BonusVipSubscriptionId;

    int CurrentStageIndex() const;  // the last activated stage, or -1
    const VipCampaignStage* CurrentStage() const;
    VipCampaignStage* GetStage(const std::string& id);  // null if there is none
    VipCampaignStage* GetNextStage();                   // null after the last stage
    int CompletedStagesCount() const;

    bool IsStageLateToComplete(int stageIndex) const;
    bool IsBonusRewardAvailable() const;
    TimeSpan GetTimeBonusRewardStaysAvailable() const;
};

}  // namespace kestrova::model
