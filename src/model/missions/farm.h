#pragma once

#include "model/missions/battle_launcher.h"
#include "model/missions/mission_storages.h"

namespace kestrova::model {

/// Supply missions. The server sends them in batches, and each disappears when it is won.
class Farm : public BattleLauncher {
public:
    Farm(Player& player, FarmSummaryStorage& storage, networking::FarmComponent& component)
        : BattleLauncher(player, component, BattleType::FarmMission),
          storage_(storage),
          component_(component) {}

    Event<> Updated;  // raised when the server has answered a request for new missions

    Missions GetMissions() const;  // without won missions
    int ReadyMissionsCount() const { return int(GetMissions().size()); }
    // Throws InvalidOperationError if there is no such mission.
    std::shared_ptr<const MissionSummary> GetMission(const std::string& id) const;
    const std::shared_ptr<CountdownTimer>& UpcomingMissionCountdown() const { return timer_; }
    Runnables GetRunnables() const { return timer_ ? Runnables{timer_} : Runnables{}; }

    void UpdateData(const FarmProgressData& data);
    void InitiateBattle() override;
    void GoToBattleLocation(const BattlePreparingState& state) override;
    void SynchronizeFarmStorage();

private:
    void WaveFought(const PlayerProfileData& profile,
                    const std::shared_ptr<const BattleData>& battle) override;

    FarmSummaryStorage& storage_;
    networking::FarmComponent& component_;
    std::shared_ptr<CountdownTimer> timer_;  // runs until the next batch of missions
    // The version of the list of missions when the running battle began.
    std::int64_t currentFarmsVersion_ = FarmSummaryStorage::INVALID_CONFIG_VERSION;
    Connection completed_;
};

}  // namespace kestrova::model
