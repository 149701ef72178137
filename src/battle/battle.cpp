#include "battle/battle.h"

#include "configuration/document/ad_config.h"
#include "engine/metronome.h"
#include "model/player/player.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

using FullHealth = BattleSoldier::FullHealth;

Battle::Battle(model::Player& player, const model::BattlePreparingState& state,
               model::IBattleLauncher& launcher, networking::IBattlePreparationComponent& server)
    : settings_(*state, model::BattlePlaybackType::FirstTime), player_(&player), launcher_(&launcher) {
    const SquadInfo& squad = state->BattleInfo->AttackerSquad();
    playerSquad_ = std::make_unique<BattleSquad>(squad, squad.Name);
    preparation_ = std::make_unique<BattleSquadPreparation>(*playerSquad_, server);
    friendsHelp_ = std::make_unique<FriendsBattleHelpManager>(player.SocialConnections, *playerSquad_);
    Prepare(state);
    if (const auto metronome = Metronome::Instance()) scheduler_.emplace(*metronome).Register(*preparation_);
    connections_ = launcher.BattleLogReceived.Connect(this, &Battle::ReceiveWave);
    connections_ += launcher.BattleContinueFailed.Connect(this, &Battle::RestartPreparation);
    connections_ += player.AdRewards.Updated.Connect(this, &Battle::RefreshConsumables);
    connections_ += player.Authorization.LoginSucceeded.Connect(
        [this](const model::LoginSucceededEventArgs& login) { SyncAfterLogin(*login.ProfileData); });
}

Battle::Battle(std::shared_ptr<const model::BattleData> data, model::BattlePlaybackType playbackType)
    : Result(*data),
      settings_(*data, playbackType),
      lastWave_(std::move(data)),
      simulation_(lastWave_->SimulationInfo) {
    if (playbackType != model::BattlePlaybackType::Replay) CurrentLoot = Loot(lastWave_->Reward);
    const SquadInfo &ours = lastWave_->PlayerSquadInfo(), &theirs = lastWave_->OpponentSquadInfo();
    playerSquad_ = std::make_unique<BattleSquad>(ours, ours.Name, FullHealth::FromHealthPoints);
    opponentSquad_ = std::make_unique<BattleSquad>(theirs, theirs.Name, FullHealth::FromHealthPoints);
}

/// The opponent's name in the player's language. Missions name their squads by a translation key. If a league's squad
/// has none, it gets the league's name. Other players' armies keep the name that their player chose.
static std::string NameOf(const model::BattlePreparingStateData& battle, const model::Player& player) {
    constexpr const char* group = "OpponentSelectionScreen";
    const std::string& name = battle.BattleInfo->DefenderSquad().Name;
    if (battle.BattleType == BattleType::Simple || battle.BattleType == BattleType::Revenge) return name;
    const bool isOfLeague = battle.BattleType == BattleType::LadderMission;
    if (isOfLeague && !ui::Loc::IsKeyExists(group, name))
        if (const auto league = player.Ladder.GetLadder(battle.MissionId))
            return ui::Loc::GetTranslation("Ladder", league->NameLocalizationKey);
    return ui::Loc::GetTranslation(group, name);
}

void Battle::Prepare(const model::BattlePreparingState& state) {
    state_ = state;
    isWaveRequested_ = isLastWave_ = false;
    opponentSquad_ =
        std::make_unique<BattleSquad>(state_->BattleInfo->DefenderSquad(), NameOf(*state_, *player_));
    RefreshConsumables();
}

void Battle::StartTimer() {
    if (preparation_) preparation_->SetTimer(state_->PreparingTimer);
}

/// Updates how many supplies the player can still get by watching videos.
void Battle::RefreshConsumables() {
    const auto* const reward =
        player_->AdRewards.GetRewardData(configuration::AdRewardName::BattleConsumable);
    if (!reward) return;
    std::map<BattleConsumableName, int> watches;
    for (const auto& [name, count] : reward->AvailableRewards) watches[name] = count;
    playerSquad_->SetAvailableAdWatches(watches);
}

void Battle::ContinueBattle() {
    if (!launcher_ || std::exchange(isWaveRequested_, true)) return;
    preparation_->ResetTimer();
    launcher_->ContinueBattle(preparation_->AttackerVictimPairs());
}

void Battle::LeaveBattle() {
    if (!launcher_) return;
    preparation_->ResetTimer();
    launcher_->LeaveBattle();
}

void Battle::ReceiveWave(const model::BattleLogReceivedEventArgs& wave) {
    if (wave.BattleData->SimulationInfo->BattleInfo->WaveIndex > state_->CurrentWaveIndex)
        return BattleFlowDesynchronized.Raise(ServerState::Unknown);
    lastWave_ = wave.BattleData;
    simulation_ = lastWave_->SimulationInfo;
    CurrentLoot = Loot(lastWave_->Reward);
    nextState_ = wave.Profile->BattlePreparingStateData;
    isLastWave_ = !nextState_;
    if (isLastWave_) Result = BattleResultData(*lastWave_);
    settings_.Taunt = lastWave_->Taunt;
    SimulationInfoReceived.Raise();
}

/// Takes the squad's health from the next wave's preparation state: in some missions all soldiers recover between
/// waves.
void Battle::PrepareNextBattle() {
    simulation_ = {};
    playerSquad_->Update(nextState_->BattleInfo->AttackerSquad());
    Prepare(nextState_);
    StartTimer();
}

/// Called when the server has not simulated the wave: the player may start it again.
void Battle::RestartPreparation() {
    isWaveRequested_ = false;
    StartTimer();
    preparation_->Updated.Raise();
}

/// Compares the battle with the server's state after a new login. If a wave is being played back, the playback
/// continues, and the server's state takes effect afterwards.
void Battle::SyncAfterLogin(const model::PlayerProfileData& profile) {
    const model::BattlePreparingState& now = profile.BattlePreparingStateData;
    const bool isSameBattle = now && now->MissionId == state_->MissionId &&
                              playerSquad_->CanUpdate(now->BattleInfo->AttackerSquad());
    if (simulation_ && isLastWave_) return;
    // The battle has ended on the server: it counts as lost, but the player keeps the reward so far.
    if (simulation_ && !now) {
        isLastWave_ = true;
        Result = BattleResultData(*lastWave_);
        Result.PlayerBattleResult = BattleResult::Lost;
        return;
    }
    if (simulation_ && isSameBattle) {  // if not, another battle was started on another device
        nextState_ = now;
        return;
    }
    if (!isSameBattle || now->CurrentWaveIndex != state_->CurrentWaveIndex)
        return BattleFlowDesynchronized.Raise(ServerState::Known);
    const model::AttackerVictimPairs orders = preparation_->AttackerVictimPairs();
    state_ = now;
    playerSquad_->Update(now->BattleInfo->AttackerSquad());
    for (const auto& [attacker, victim] : orders) preparation_->SetTarget(attacker, victim);
    RefreshConsumables();
    RestartPreparation();
}

}  // namespace kestrova::battle
