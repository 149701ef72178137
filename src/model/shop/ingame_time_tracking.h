#pragma once

#include "foundation/timers/scheduler.h"
#include "model/pending.h"
#include "records/shop_data.h"

namespace kestrova::networking {
class IngameTimeTrackingComponent;
}

namespace kestrova::model {

class Player;

/// Counts the player's play time and collects the rewards for it.
class IngameTimeTracking {
public:
    IngameTimeTracking(Player& player, IMetronome& metronome,
                       networking::IngameTimeTrackingComponent& component);

    Event<> RewardsUpdated;

    /// Sorted by the play time that they require.
    const std::vector<IngameTimeReward>& PossibleRewards() const { return data_.PossibleRewards; }
    bool IsCollected(const std::string& rewardId) const;
    bool CanCollect(const std::string& rewardId) const;
    TimeSpan NextRewardTimeRemaining() const;
    Runnables GetRunnables() const { return renewal_ ? Runnables{renewal_} : Runnables{}; }

    void Initialize(const IngameTimeProgressData& data);
    /// Adds the reward to the shown balances immediately and sends the request.
    void CollectIngameTimeReward(const std::string& rewardId);

private:
    void Metronome_Tick();
    void Synchronize();
    void UpdateData(const IngameTimeProgressData& data);
    const IngameTimeReward& GetReward(const std::string& id) const;
    void Apply(const PlayerReward& reward, const Pending& order);
    void LogCollected(const IngameTimeReward& reward) const;

    Player& player_;
    IMetronome& metronome_;
    networking::IngameTimeTrackingComponent& component_;
    IngameTimeProgressData data_;
    PendingChanges<IngameTimeProgressData> pending_;
    TimeSpan lastTimeTrack_;
    bool isInitialized_ = false;
    Pending report_;                           // true while a report of play time has no answer
    std::shared_ptr<CountdownTimer> renewal_;  // runs until the server replaces the rewards
    Connection links_, completed_, answers_;
};

}  // namespace kestrova::model
