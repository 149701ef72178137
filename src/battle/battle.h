#pragma once

#include "battle/battle_settings.h"
#include "battle/loot/loot.h"
#include "battle/squads/friends_battle_help.h"
#include "battle/squads/battle_squad_preparation.h"

namespace kestrova::battle {

/// Whether the player's profile already has the server's state of the battle. Unknown: it must be requested first.
enum class ServerState { Unknown, Known };

/// A battle from its first wave to its last. A battle with preparation waits before each wave until the player has
/// given his orders. A battle without preparation has already been simulated and is only played back.
class Battle {
public:
    /// A battle with preparation. `launcher` belongs to the mission and must outlive the battle.
    Battle(model::Player& player, const model::BattlePreparingState& state, model::IBattleLauncher& launcher,
           networking::IBattlePreparationComponent& server);
    Battle(std::shared_ptr<const model::BattleData> data, model::BattlePlaybackType playbackType);
    Battle(const Battle&) = delete;

    Event<> SimulationInfoReceived;  // the server has simulated the wave: it can be played back
    /// The server's battle is at another wave or has ended: reload the battle from the server's state.
    Event<ServerState> BattleFlowDesynchronized;

    bool IsRunning = false;     // whether a wave is being played back
    bool IsAutoBattle = false;  // whether to skip the preparation of each wave
    BattleResultData Result;    // a defeat without reward until the last wave has been simulated
    Loot CurrentLoot;           // what the enemies of the current wave drop

    const BattleSettings& Settings() const { return settings_; }
    BattleSquad& PlayerSquad() const { return *playerSquad_; }
    BattleSquad& OpponentSquad() const { return *opponentSquad_; }
    /// Null if the battle is only played back.
    BattleSquadPreparation* Preparation() const { return preparation_.get(); }
    /// Null if the battle is only played back.
    FriendsBattleHelpManager* FriendsHelp() const { return friendsHelp_.get(); }
    const Ref<SimulationInfo>& CurrentSimulationInfo() const { return simulation_; }
    /// The result of the last simulated wave; null before the first.
    const std::shared_ptr<const model::BattleData>& LastWave() const { return lastWave_; }

    int CurrentWave() const { return state_ ? state_->CurrentWaveIndex + 1 : 1; }
    int WavesCount() const { return state_ ? state_->WavesCount : 1; }
    bool IsLastOrSingleBattle() const { return !launcher_ || isLastWave_; }

    void StartTimer();         // starts the countdown of the player's preparation
    void ContinueBattle();     // sends the player's orders; a second call for the same wave does nothing
    void LeaveBattle();        // tells the server that the player gives the battle up
    void PrepareNextBattle();  // moves on to the next wave after a playback
    /// Whether the mission decides what follows after the results. If not, the player returns to the base or the map.
    bool HasFollowUp() { return launcher_ && launcher_->HasFollowUp(); }

private:
    void ReceiveWave(const model::BattleLogReceivedEventArgs& wave);
    void Prepare(const model::BattlePreparingState& state);
    void RestartPreparation();
    void RefreshConsumables();
    void SyncAfterLogin(const model::PlayerProfileData& profile);

    BattleSettings settings_;
    std::unique_ptr<BattleSquad> playerSquad_, opponentSquad_;
    std::unique_ptr<BattleSquadPreparation> preparation_;
    std::unique_ptr<FriendsBattleHelpManager> friendsHelp_;
    std::optional<Scheduler> scheduler_;  // runs the timer of the preparation
    model::Player* player_ = nullptr;     // this and `launcher_` are null if the battle is only played back
    model::IBattleLauncher* launcher_ = nullptr;
    model::BattlePreparingState state_, nextState_;  // of the current wave and of the next one
    std::shared_ptr<const model::BattleData> lastWave_;
    Ref<SimulationInfo> simulation_;
    bool isWaveRequested_ = false;  // whether the server has been asked to simulate the wave
    bool isLastWave_ = false;
    Connection connections_;
};

}  // namespace kestrova::battle
