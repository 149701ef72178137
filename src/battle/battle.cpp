#include "battle/battle.h"

#include "model/player/player.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

using FullHealth = BattleSoldier::FullHealth;

Battle::Battle(model::Player& player, const model::BattlePreparingState& state,
               model::IBattleLauncher& launcher, networking::IBattlePreparationComponent& server)
    : launcher_(&launcher), state_(state) {
    const SquadInfo& squad = state->BattleInfo->AttackerSquad();
    playerSquad_ = std::make_unique<BattleSquad>(squad, squad.Name);
    preparation_ = std::make_unique<SquadPreparation>(*playerSquad_, server);
    TakeOpponents();
    connections_ = launcher.BattleLogReceived.Connect(this, &Battle::TakeWave);
    connections_ += player.Authorization.LoginSucceeded.Connect(
        [this](const model::LoginSucceededEventArgs& login) { Relogin(*login.ProfileData); });
}

Battle::Battle(std::shared_ptr<const model::BattleData> data, model::BattlePlaybackType playbackType)
    : result_(std::move(data)), simulation_(result_->SimulationInfo), playbackType_(playbackType) {
    const auto muster = [](const SquadInfo& squad) {
        return std::make_unique<BattleSquad>(squad, squad.Name, FullHealth::FromHealthPoints);
    };
    playerSquad_ = muster(result_->PlayerSquadInfo());
    opponentSquad_ = muster(result_->OpponentSquadInfo());
}

void Battle::TakeOpponents() {
    const SquadInfo& squad = state_->BattleInfo->DefenderSquad();
    opponentSquad_ =
        std::make_unique<BattleSquad>(squad, ui::Loc::GetTranslation("OpponentSelectionScreen", squad.Name));
}

void Battle::ContinueBattle() {
    if (launcher_) launcher_->ContinueBattle(preparation_->AttackerVictimPairs());
}

void Battle::LeaveBattle() {
    if (launcher_) launcher_->LeaveBattle();
}

void Battle::TakeWave(const model::BattleLogReceivedEventArgs& wave) {
    if (wave.BattleData->SimulationInfo->BattleInfo->WaveIndex > state_->CurrentWaveIndex)
        return BattleFlowDesynchronized.Raise();
    lastWave_ = wave.BattleData;
    simulation_ = lastWave_->SimulationInfo;
    nextState_ = wave.Profile->BattlePreparingStateData;
    if (!nextState_) result_ = lastWave_;
    SimulationInfoReceived.Raise();
}

void Battle::PrepareNextBattle() {
    state_ = nextState_;
    simulation_ = {};
    playerSquad_->Update(lastWave_->PlayerSquadInfo());
    TakeOpponents();
}

/// After a pause the server tells anew how the battle stands.
void Battle::Relogin(const model::PlayerProfileData& profile) {
    const model::BattlePreparingState& now = profile.BattlePreparingStateData;
    if (IsRunning) return void(nextState_ = now);
    if (now) playerSquad_->Update(now->BattleInfo->AttackerSquad());
    else if (!result_) BattleFlowDesynchronized.Raise();
}

}  // namespace kestrova::battle
