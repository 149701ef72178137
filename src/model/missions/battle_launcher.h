#pragma once

#include "foundation/event.h"
#include "networking/components/mission_component.h"
#include "records/player_data.h"

namespace kestrova::model {

class Player;

ENUM(BattlePlaybackType, FirstTime, ReplayFromBattle, Replay)

/// What a battle needs of the mission that it belongs to.
class IBattleLauncher {
public:
    virtual ~IBattleLauncher() = default;
    Event<const BattleLogReceivedEventArgs&> BattleLogReceived;
    Event<> BattleContinueFailed;  // the wave has not been fought
    virtual void ContinueBattle(const AttackerVictimPairs& defaultTargets) = 0;
    virtual void LeaveBattle() = 0;

    /// Who hears what the player prepares; null: the server.
    virtual networking::IBattlePreparationComponent* Preparation() { return nullptr; }
    /// The battle has been seen to its end. True: the mission leads on; else the player returns to his base.
    virtual bool GoOn() { return false; }
};

/// The ways into a battle's scene. Whoever has scenes sets them; until then a battle waits at the server.
struct BattleEntrances {
    /// A battle that waits for the player's preparation.
    std::function<void(const BattlePreparingState&, IBattleLauncher&, BattleLocationName)> Prepare;
    /// One that has been fought.
    std::function<void(const std::shared_ptr<const BattleData>&, BattlePlaybackType)> Show;
};

/// A kind of missions: begins their battles, goes on with them and takes what they bring.
class BattleLauncher : public IBattleLauncher {
public:
    BattleLauncher(Player& player, networking::MissionComponent& component, BattleType battleType)
        : player_(player), component_(component), selected_{.Kind = battleType} {}

    Event<> InitiateBattleError;

    /// Of this kind: its battle can be begun next.
    virtual void SelectMission(MissionKey mission) { selected_ = std::move(mission); }
    const MissionKey& SelectedMission() const { return selected_; }

    /// Begins the one that has been selected.
    virtual void InitiateBattle() = 0;
    /// Enters a battle that has begun: just now, or before the game was closed.
    virtual void GoToBattleLocation(const BattlePreparingState& state);
    void ContinueBattle(const AttackerVictimPairs& defaultTargets) override;
    void LeaveBattle() override;

protected:
    void Initiate(const networking::InitiateRequest& request);
    /// After each wave, when the player has been updated.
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
