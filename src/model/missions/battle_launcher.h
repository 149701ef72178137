#pragma once

#include "foundation/event.h"
#include "networking/components/mission_component.h"
#include "records/player_data.h"

namespace kestrova::model {

class Player;

ENUM(BattlePlaybackType, FirstTime, ReplayFromBattle, Replay)

/// The interface through which a battle's scene continues or leaves the battle. Each kind of mission implements it.
class IBattleLauncher {
public:
    virtual ~IBattleLauncher() = default;
    Event<const BattleLogReceivedEventArgs&> BattleLogReceived;
    Event<> BattleContinueFailed;  // the request for the next wave failed
    virtual void ContinueBattle(const AttackerVictimPairs& defaultTargets) = 0;
    virtual void LeaveBattle() = 0;

    /// The component to which the player's actions between waves are sent. Null: the usual component, which sends them
    /// to the game server.
    virtual networking::IBattlePreparationComponent* Preparation() { return nullptr; }
    /// Whether the mission itself decides what happens after the battle. Otherwise the player returns to the map or his
    /// base.
    virtual bool HasFollowUp() { return false; }
};

/// Functions that open a battle's scene. The game's start-up sets them.
struct BattleEntrances {
    /// Opens the scene of a battle, in which the player first prepares his squad.
    std::function<void(const BattlePreparingState&, IBattleLauncher&, BattleLocationName)> Prepare;
    /// Plays back a finished battle.
    std::function<void(const std::shared_ptr<const BattleData>&, BattlePlaybackType)> Show;
};

/// Starts and continues the battles of one kind of mission, and updates the player with their results.
class BattleLauncher : public IBattleLauncher {
public:
    BattleLauncher(Player& player, networking::MissionComponent& component, BattleType battleType)
        : player_(player), component_(component), selected_{.Kind = battleType} {}

    Event<> InitiateBattleError;

    /// Selects the mission that InitiateBattle starts. The mission must be of the same kind as the launcher.
    virtual void SelectMission(MissionKey mission) { selected_ = std::move(mission); }
    const MissionKey& SelectedMission() const { return selected_; }

    /// Requests the start of the selected mission's battle.
    virtual void InitiateBattle() = 0;
    /// Opens the scene of a battle that was just started, or that was running when the game was closed.
    virtual void GoToBattleLocation(const BattlePreparingState& state);
    void ContinueBattle(const AttackerVictimPairs& defaultTargets) override;
    void LeaveBattle() override;

protected:
    void Initiate(const networking::InitiateRequest& request);
    /// Called after each wave, when the player has already been updated.
    virtual void WaveFought(const PlayerProfileData&, const std::shared_ptr<const BattleData>&) {}
    virtual void MissionComponent_ContinueMissionSucceeded(const BattleLogReceivedEventArgs& wave);
    virtual BattleLocationName GetLocation(const BattlePreparingStateData&) const {
        return BattleLocationName::MultiwaveDesert;
    }
    static bool IsLastWave(const PlayerProfileData& profile) { return !profile.BattlePreparingStateData; }
    static bool IsWinWave(const BattleData& battle) { return battle.BattleResult == BattleResult::Win; }

    Player& player_;
    Connection answers_;

private:
    void UpdatePlayer(const BattleLogReceivedEventArgs& wave);

    networking::MissionComponent& component_;
    MissionKey selected_;
};

}  // namespace kestrova::model
