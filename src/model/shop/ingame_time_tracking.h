#pragma once

#include "foundation/timers/scheduler.h"
#include "model/pending.h"
#include "records/shop_data.h"

namespace kestrova::networking {
class IngameTimeTrackingComponent;
}

namespace kestrova::model {

class Player;

/// Counts how long the player plays, and what he gets for it.
class IngameTimeTracking {
public:
    IngameTimeTracking(Player& player, IMetronome& metronome,
                       networking::IngameTimeTrackingComponent& component);

    Event<> RewardsUpdated;

    const std::vector<IngameTimeReward>& PossibleRewards() const { return data_.PossibleRewards; }  // by time
    bool IsCollected(const std::string& rewardId) const;
    bool CanCollect(const std::string& rewardId) const;
    TimeSpan NextRewardTimeRemaining() const;
    Runnables GetRunnables() const { return renewal_ ? Runnables{renewal_} : Runnables{}; }

    void Initialize(const IngameTimeProgressData& data);
    /// It is the player's at once.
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
    Pending report_;                           // of what he has played; the next one follows the answer
    std::shared_ptr<CountdownTimer> renewal_;  // until there are other rewards
    Connection links_, completed_, answers_;
};

}  // namespace kestrova::model
