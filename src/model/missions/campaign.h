#pragma once

#include "model/missions/battle_launcher.h"
#include "model/missions/mission_storages.h"

namespace kestrova::model {

/// The campaign: missions in stages, played in a fixed order.
class Campaign : public BattleLauncher {
public:
    Campaign(Player& player, CampaignSummaryStorage& storage, networking::CampaignComponent& component)
        : BattleLauncher(player, component, BattleType::CampaignMission),
          storage_(storage),
          component_(component) {}

    Event<ChestQuality> StageRewardCollected;  // with the chest that was added to the inventory

    bool IsInitialized() const { return storage_.IsReadyToUse(); }
    bool IsCompleted() const { return progress_.IsCompleted; }
    /// Whether all missions of the current stage are won, but its reward is not collected yet.
    bool IsStageCompleted() const { return progress_.IsStageCompleted; }
    const std::string& CurrentMissionId() const { return progress_.MissionId; }
    int CurrentStage() const { return progress_.CurrentStage; }
    int CurrentMissionIndex() const { return IndexOf(progress_.MissionId); }  // -1 if it is not in the list
    /// Whether a defeat in the current mission weakens its enemies at once.
    bool IsOnFirstDay() const;
    const std::string& NameKey() const { return progress_.Name; }
    int MissionsCount() const { return int(storage_.Entity().size()); }
    std::shared_ptr<const MissionSummary> GetMission(const std::string& id) const;  // null if there is none
    bool IsMissionCompleted(const std::string& id) const;

    void UpdateData(const CampaignProgressData& data) { progress_ = data; }
    void InitiateBattle() override { Initiate(component_.InitiateMission()); }
    void CollectStageReward();

private:
    BattleLocationName GetLocation(const BattlePreparingStateData& state) const override {
        return state.BattleLocationBack.LocationName;
    }
    int IndexOf(const std::string& id) const;
    void WaveFought(const PlayerProfileData& profile,
                    const std::shared_ptr<const BattleData>& battle) override;
    void Advance();

    CampaignSummaryStorage& storage_;
    networking::CampaignComponent& component_;
    CampaignProgressData progress_;
};

}  // namespace kestrova::model
