#pragma once

#include "model/missions/battle_launcher.h"
#include "model/missions/mission_storages.h"
#include "model/missions/vip_campaign.h"

namespace kestrova::configuration {
struct VipCampaignPlace;
}

namespace kestrova::model {

/// The VIP campaigns in their order. The server decides about the progress; each profile replaces the objects.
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
    int Count() const { return count_; }  // how often the player has completed all campaigns
    /// Throws InvalidOperationError before the first profile
    const std::vector<VipCampaign>& Campaigns() const;
    const VipCampaign* CurrentCampaign() const;  // null if none has begun
    const VipCampaignStage* CurrentStage() const;
    int CurrentCampaignIndex() const;
    std::optional<configuration::VipCampaignPlace> CurrentPlace() const;  // empty if none has begun
    int AvailableStageRewardsCount() const;
    /// Players without a VIP subscription can fight only one mission a day.
    bool CanInitiateMission() const;
    /// Whether this stage is the player's present one or a later one.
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
