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
    /// In the list, or the selected one, who stays also when the list is fetched again. None: null.
    const OpponentData* GetOpponent(const std::string& id) const;
    const OpponentData* SelectedOpponent() const { return GetOpponent(SelectedMission().Id); }
    int OpponentsCount() const { return opponentsCount_; }  // that the server has
    const std::shared_ptr<CountdownTimer>& UpcomingMissionCountdown() const { return timer_; }
    Runnables GetRunnables() const { return timer_ ? Runnables{timer_} : Runnables{}; }

    void UpdateData(const RaidProgressData& data);
    void GetBattleOpponents();
    void SelectMission(MissionKey opponent) override;  // who is not in the list: InvalidOperationError
    /// Where he would be fought.
    void MoveOpponent(const std::string& id, BattleLocationName city);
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
    std::shared_ptr<CountdownTimer> timer_;  // until there are other opponents
    Connection completed_;
};

}  // namespace kestrova::model
