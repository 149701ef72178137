#pragma once

#include "model/missions/battle_launcher.h"
#include "model/missions/mission_storages.h"
#include "model/missions/vip_campaign.h"

namespace kestrova::configuration {
struct VipCampaignPlace;
}

namespace kestrova::model {

/// The VIP campaigns, one after the other. The server moves them on; each profile brings new ones.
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
    int Count() const { return count_; }                // how often the chain has begun anew
    const std::vector<VipCampaign>& Campaigns() const;  // not initialized: InvalidOperationError
    const VipCampaign* CurrentCampaign() const;         // null: none has begun
    const VipCampaignStage* CurrentStage() const;
    int CurrentCampaignIndex() const;
    std::optional<configuration::VipCampaignPlace> CurrentPlace() const;  // none has begun: none
    int AvailableStageRewardsCount() const;
    /// Without a subscription one mission a day must do.
    bool CanInitiateMission() const;
    /// Whether this place lies where the player is, or later.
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
