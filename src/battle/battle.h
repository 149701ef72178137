#pragma once

#include "battle/squads/squad_preparation.h"
#include "model/missions/battle_launcher.h"

namespace kestrova::battle {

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
    Event<>
        BattleFlowDesynchronized;  // the server has gone on without this player: begin anew from what it knows

    bool IsRunning = false;     // a wave is being shown
    bool IsAutoBattle = false;  // the player does not want to prepare

    BattleSquad& PlayerSquad() const { return *playerSquad_; }
    BattleSquad& OpponentSquad() const { return *opponentSquad_; }
    SquadPreparation* Preparation() const { return preparation_.get(); }  // null: it is only shown
    const Ref<SimulationInfo>& CurrentSimulationInfo() const { return simulation_; }
    /// Of the last wave; null before.
    const std::shared_ptr<const model::BattleData>& Result() const { return result_; }
    const model::BattlePreparingState& State() const {
        return state_;
    }  // of the wave that is prepared or shown

    int CurrentWave() const { return state_ ? state_->CurrentWaveIndex + 1 : 1; }
    int WavesCount() const { return state_ ? state_->WavesCount : 1; }
    bool IsLastOrSingleBattle() const { return !launcher_ || result_; }
    model::BattlePlaybackType PlaybackType() const { return playbackType_; }

    void ContinueBattle();     // with the player's orders
    void LeaveBattle();        // gives it up
    void PrepareNextBattle();  // when a wave has been shown that is not the last

private:
    void TakeWave(const model::BattleLogReceivedEventArgs& wave);
    void TakeOpponents();
    void Relogin(const model::PlayerProfileData& profile);

    std::unique_ptr<BattleSquad> playerSquad_, opponentSquad_;
    std::unique_ptr<SquadPreparation> preparation_;
    model::IBattleLauncher* launcher_ = nullptr;
    model::BattlePreparingState state_, nextState_;
    std::shared_ptr<const model::BattleData> lastWave_, result_;
    Ref<SimulationInfo> simulation_;
    model::BattlePlaybackType playbackType_{};
    Connection connections_;
};

}  // namespace kestrova::battle
