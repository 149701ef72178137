#pragma once

#include "foundation/event.h"
#include "networking/components/mission_component.h"
#include "records/player_data.h"

namespace kestrova::model {

class Player;

ENUM(BattlePlaybackType, FirstTime, ReplayFromBattle, Replay)

/// The mission's side of a battle: the battle's scene uses it to continue or leave.
class IBattleLauncher {
public:
    virtual ~IBattleLauncher() = default;
    Event<const BattleLogReceivedEventArgs&> BattleLogReceived;
    Event<> BattleContinueFailed;  // the request for the next wave failed
    virtual void ContinueBattle(const AttackerVictimPairs& defaultTargets) = 0;
    virtual void LeaveBattle() = 0;

    /// Receives the player's actions between waves. Null: the server does.
    virtual networking::IBattlePreparationComponent* Preparation() { return nullptr; }
    /// Called after the end of the battle was shown. True: the mission decides what follows. False: the player returns to his
    /// base.
    virtual bool HasFollowUp() { return false; }
};

/// Functions that open a battle's scene. The game's start-up sets them.
struct BattleEntrances {
    /// Opens a battle for the preparation of the squad.
    std::function<void(const BattlePreparingState&, IBattleLauncher&, BattleLocationName)> Prepare;
    /// Plays back a finished battle.
    std::function<void(const std::shared_ptr<const BattleData>&, BattlePlaybackType)> Show;
};

/// Starts and continues the battles of one kind of missions, and updates the player with their results.
class BattleLauncher : public IBattleLauncher {
public:
    BattleLauncher(Player& player, networking::MissionComponent& component, BattleType battleType)
        : player_(player), component_(component), selected_{.Kind = battleType} {}

    Event<> InitiateBattleError;

    /// Selects the mission for InitiateBattle. It must be of this launcher's kind.
    virtual void SelectMission(MissionKey mission) { selected_ = std::move(mission); }
    const MissionKey& SelectedMission() const { return selected_; }

    /// Starts the battle of the selected mission.
    virtual void InitiateBattle() = 0;
    /// Opens the scene of a battle that was just started, or that was running when the game was closed.
    virtual void GoToBattleLocation(const BattlePreparingState& state);
    void ContinueBattle(const AttackerVictimPairs& defaultTargets) override;
    void LeaveBattle() override;

protected:
    void Initiate(const networking::InitiateRequest& request);
    /// Called after each wave, once the player has been updated.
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
