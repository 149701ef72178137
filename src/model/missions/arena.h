#pragma once

#include "model/missions/battle_launcher.h"

namespace kestrova::model {

/// An opponent and the city in which the raid would take place.
struct OpponentData {
    std::shared_ptr<model::RaidOpponentData> RaidOpponentData;
    BattleLocationName BattleLocation = BattleLocationName::London;
};

/// Raids on other players. The battle starts immediately: the player does not prepare his squad first.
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
    /// Finds an opponent by id. Also finds the selected opponent if he is missing in a newer list. Null if there is
    /// none.
    const OpponentData* GetOpponent(const std::string& id) const;
    const OpponentData* SelectedOpponent() const { return GetOpponent(SelectedMission().Id); }
    int OpponentsCount() const { return opponentsCount_; }  // number of opponents available on the server
    const std::shared_ptr<CountdownTimer>& UpcomingMissionCountdown() const { return timer_; }
    Runnables GetRunnables() const { return timer_ ? Runnables{timer_} : Runnables{}; }

    void UpdateData(const RaidProgressData& data);
    void GetBattleOpponents();  // requests a new list of opponents from the server
    /// Throws InvalidOperationError if GetOpponent does not find the opponent.
    void SelectMission(MissionKey opponent) override;
    /// Sets the city in which a raid on the opponent would take place.
    void SetOpponentCity(const std::string& id, BattleLocationName city);
    void RerollRaidOpponent(const std::string& id);
    void InitiateBattle() override;
    void GoToBattleLocation(const BattlePreparingState& state) override;

private:
    OpponentData* FindInList(const std::string& id);
    void Opponent_Rerolled(const std::string& id, const RaidOpponentData& opponent);
    void WaveFought(const PlayerProfileData& profile,
                    const std::shared_ptr<const BattleData>& battle) override;

    networking::ArenaComponent& component_;
    std::vector<OpponentData> opponents_;
    std::optional<OpponentData> selected_;
    int opponentsCount_ = 0;
    std::shared_ptr<CountdownTimer> timer_;  // when it ends, new opponents are available
    Connection completed_;
};

}  // namespace kestrova::model
