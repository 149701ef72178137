#pragma once

#include "model/missions/battle_launcher.h"

namespace kestrova::model {

/// An opponent, and the city where he would be fought.
struct OpponentData {
    std::shared_ptr<model::RaidOpponentData> RaidOpponentData;
    BattleLocationName BattleLocation = BattleLocationName::London;
};

/// Raids on other players. They begin at once, without any preparation.
class Arena : public BattleLauncher {
public:
    Arena(Player& player, networking::ArenaComponent& component)
        : BattleLauncher(player, component, BattleType::Simple), component_(component) {}

    Event<> OpponentsReceivedSuccessfully;
    Event<> OpponentNotFoundError;
    Event<> OpponentHasShieldError;
    Event<const OpponentData&> RaidOpponentRerolled;
    Event<const BattlePreparingState&> InitiateBattleSucceeded;

    const std::vector<OpponentData>& ActiveOpponents() const { return opponents_; }
    OpponentData* GetOpponent(const std::string& id);  // none: null
    OpponentData* SelectedOpponent() { return GetOpponent(selectedOpponentId_); }
    int OpponentsCount() const { return opponentsCount_; }  // that the server has
    const std::shared_ptr<CountdownTimer>& UpcomingMissionCountdown() const { return timer_; }
    Runnables GetRunnables() const { return timer_ ? Runnables{timer_} : Runnables{}; }

    void UpdateData(const RaidProgressData& data);
    void GetBattleOpponents();
    void SelectOpponent(const std::string& id);  // none: InvalidOperationError
    void RerollRaidOpponent(const std::string& id);
    void InitiateBattle() override;
    void GoToBattleLocation(const BattlePreparingState& state) override;

private:
    void Opponent_Rerolled(const std::string& id, const RaidOpponentData& opponent);
    void WaveFought(const PlayerProfileData& profile,
                    const std::shared_ptr<const BattleData>& battle) override;

    networking::ArenaComponent& component_;
    std::vector<OpponentData> opponents_;
    std::string selectedOpponentId_;
    int opponentsCount_ = 0;
    std::shared_ptr<CountdownTimer> timer_;  // until there are other opponents
    Connection completed_;
};

}  // namespace kestrova::model
