#pragma once

#include "foundation/game/player_records.h"
#include "model/missions/battle_launcher.h"
#include "model/pending.h"
#include "records/authorization_events.h"

namespace kestrova::model {

/// The reports about battles between this player and other players. From a report the player can watch a replay,
/// collect the reward for a defence or start a revenge.
class BattlesHistory : public BattleLauncher {
public:
    BattlesHistory(Player& player, networking::BattlesHistoryComponent& component,
                   AuthorizationEvents& authorization);

    Event<> BattlesHistoryLoaded;
    Event<> NewAttacksCountUpdated;
    Event<> OpponentReceivedSuccessfully;
    Event<> OpponentHasShieldError;
    Event<int> DefenseRewardCollected;  // with the amount of gold

    /// The number of attacks on the player since he last loaded the reports.
    int NewAttacksCount() const { return newAttacksCount_; }
    bool IsHistoryUpToDate() const { return isUpToDate_; }
    const std::vector<BattleReport>& BattleReports() const { return reports_; }

    void LoadHistory();
    void ReplayBattle(const std::string& battleId);
    /// Adds the reward to the shown balance immediately and sends the request. Returns false if the request queue is
    /// full. Throws ArgumentError if there is no such battle, and InvalidOperationError if its reward was already
    /// collected.
    bool CollectDefenseReward(const std::string& battleId);

    /// Selects a battle for a revenge and requests the opponent's army from the server.
    void GetOpponent(const std::string& opponentId, const std::string& battleId);
    const std::shared_ptr<const RaidOpponentData>& Opponent() const { return opponent_; }
    void InitiateBattle() override;
    void GoToBattleLocation(const BattlePreparingState& state) override;

private:
    void SetNewAttacksCount(int count);
    void WaveFought(const PlayerProfileData& profile,
                    const std::shared_ptr<const BattleData>& battle) override;

    networking::BattlesHistoryComponent& component_;
    std::vector<BattleReport> reports_;
    PendingChanges<std::vector<BattleReport>> pending_;
    std::shared_ptr<const RaidOpponentData> opponent_;
    int newAttacksCount_ = 0;
    bool isUpToDate_ = false;
    Connection links_;
};

}  // namespace kestrova::model
