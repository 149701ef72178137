#pragma once

#include "foundation/game/player_records.h"
#include "model/missions/battle_launcher.h"
#include "model/pending.h"
#include "records/authorization_events.h"

namespace kestrova::model {

/// The battles between the player and others, as the server reports them, and what can follow from a report: a replay,
/// the reward for a defence, and revenge.
class BattlesHistory : public BattleLauncher {
public:
    BattlesHistory(Player& player, networking::BattlesHistoryComponent& component,
                   AuthorizationEvents& authorization);

    Event<> BattlesHistoryLoaded;
    Event<> NewAttacksCountUpdated;
    Event<> OpponentReceivedSuccessfully;
    Event<> OpponentHasShieldError;
    Event<int> DefenseRewardCollected;  // the gold

    int NewAttacksCount() const { return newAttacksCount_; }  // on his base, which he has not seen yet
    bool IsHistoryUpToDate() const { return isUpToDate_; }
    const std::vector<BattleReport>& BattleReports() const { return reports_; }

    void LoadHistory();
    void ReplayBattle(const std::string& battleId);
    /// The money is the player's at once. False: too much waits already. What is not there to collect: ArgumentError.
    bool CollectDefenseReward(const std::string& battleId);

    /// Selects the battle that is to be avenged, and asks for the opponent's army.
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
