#pragma once

#include "model/missions/battle_launcher.h"
#include "model/missions/mission_storages.h"
#include "model/missions/vip_campaign.h"

namespace kestrova::configuration {
struct VipCampaignPlace;
}

namespace kestrova::model {

/// The VIP campaigns, which the player plays one after the other. Don't keep references to them, because each profile
/// replaces the objects.
class VipCampaignChain : public BattleLauncher {
public:
    VipCampaignChain(Player& player, VipCampaignSummaryStorage& storage,
                     networking::VipCampaignComponent& component)
        : BattleLauncher(player, component, BattleType::VipCampaignMission),
          storage_(storage),
          component_(component) {}

    Event<const PlayerReward&> StageRewardCollected;
    Event<> RewardCollectFailed;

    bool IsInitialized() const { return isInitialized_; }
    int Count() const { return count_; }  // how many times the player has completed all campaigns
    /// Throws InvalidOperationError before the first profile
    const std::vector<VipCampaign>& Campaigns() const;
    const VipCampaign* CurrentCampaign() const;  // null if none has begun
    const VipCampaignStage* CurrentStage() const;
    int CurrentCampaignIndex() const;
    std::optional<configuration::VipCampaignPlace> CurrentPlace() const;  // empty if none has begun
    int AvailableStageRewardsCount() const;
    /// Whether the player can fight a mission of the current stage. Without a VIP subscription he can win only one.
    bool CanInitiateMission() const;
    /// Whether the player has not passed this stage yet: it is his current stage or a later one. `count` is the Count
    /// at which the stage is played.
    bool GetProgress(int count, const std::string& vipCampaignId, const std::string& stageId) const;

    void UpdateData(const VipCampaignProgressData& data);
    void InitiateBattle() override { Initiate(component_.InitiateMission(SelectedMission().Id)); }
    void GoToBattleLocation(const BattlePreparingState& state) override;
    void CollectReward(const std::string& vipCampaignId, const std::string& stageId);

private:
    BattleLocationName GetLocation(const BattlePreparingStateData&) const override {
        return BattleLocationName::MultiwaveJungle;
    }
    VipCampaignStage* GetNextStage();
    void Reward_Collected(const std::string& vipCampaignId, const std::string& stageId,
                          const CollectRewardOperationEventArgs& answer);

    VipCampaignSummaryStorage& storage_;
    networking::VipCampaignComponent& component_;
    std::vector<VipCampaign> campaigns_;
    bool isInitialized_ = false;
    int count_ = 0;
    Connection lost_;
};

}  // namespace kestrova::model
