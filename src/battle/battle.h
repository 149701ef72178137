#pragma once

#include "battle/battle_settings.h"
#include "battle/loot/loot.h"
#include "battle/squads/friends_battle_help.h"
#include "battle/squads/squad_preparation.h"

namespace kestrova::battle {

/// How a battle stands at the server: the player's profile tells it already, or a new login must.
enum class ServerState { Unknown, Known };

/// A battle from its first wave to its last. One with preparation waits before each wave until the player sends it on;
/// others have been fought before and are only shown.
class Battle {
public:
    /// `launcher`: of the mission, which outlives the battle.
    Battle(model::Player& player, const model::BattlePreparingState& state, model::IBattleLauncher& launcher,
           networking::IBattlePreparationComponent& server);
    Battle(std::shared_ptr<const model::BattleData> data, model::BattlePlaybackType playbackType);
    Battle(const Battle&) = delete;

    Event<> SimulationInfoReceived;  // the wave has been fought and can be shown
    /// The server has gone on without this player: begin anew from what it knows.
    Event<ServerState> BattleFlowDesynchronized;

    bool IsRunning = false;     // a wave is being shown
    bool IsAutoBattle = false;  // the player does not want to prepare
    BattleResultData Result;    // a defeat without any reward until the last wave is fought
    Loot CurrentLoot;           // of the wave that is shown

    const BattleSettings& Settings() const { return settings_; }
    BattleSquad& PlayerSquad() const { return *playerSquad_; }
    BattleSquad& OpponentSquad() const { return *opponentSquad_; }
    SquadPreparation* Preparation() const { return preparation_.get(); }          // null: it is only shown
    FriendsBattleHelpManager* FriendsHelp() const { return friendsHelp_.get(); }  // null: nobody prepares
    const Ref<SimulationInfo>& CurrentSimulationInfo() const { return simulation_; }
    /// What was fought last; null before.
    const std::shared_ptr<const model::BattleData>& LastWave() const { return lastWave_; }

    int CurrentWave() const { return state_ ? state_->CurrentWaveIndex + 1 : 1; }
    int WavesCount() const { return state_ ? state_->WavesCount : 1; }
    bool IsLastOrSingleBattle() const { return !launcher_ || isLastWave_; }

    void StartTimer();         // the place of the first wave stands: his time to prepare begins
    void ContinueBattle();     // with the player's orders; each wave is asked for once
    void LeaveBattle();        // gives it up
    void PrepareNextBattle();  // when a wave has been shown that is not the last
    /// When everything has been seen. False: there is nothing more.
    bool GoOn() { return launcher_ && launcher_->GoOn(); }

private:
    void TakeWave(const model::BattleLogReceivedEventArgs& wave);
    void Prepare(const model::BattlePreparingState& state);
    void PrepareAgain();
    void RefreshConsumables();
    void Relogin(const model::PlayerProfileData& profile);

    BattleSettings settings_;
    std::unique_ptr<BattleSquad> playerSquad_, opponentSquad_;
    std::unique_ptr<SquadPreparation> preparation_;
    std::unique_ptr<FriendsBattleHelpManager> friendsHelp_;
    std::optional<Scheduler> scheduler_;  // ends the time of the preparation
    model::Player* player_ = nullptr;     // both: of a battle with preparation
    model::IBattleLauncher* launcher_ = nullptr;
    model::BattlePreparingState state_, nextState_;  // of the wave that is prepared or shown, and after it
    std::shared_ptr<const model::BattleData> lastWave_;
    Ref<SimulationInfo> simulation_;
    bool isAwaited_ = false;  // the server has been asked to fight
    bool isLastWave_ = false;
    Connection connections_;
};

}  // namespace kestrova::battle
