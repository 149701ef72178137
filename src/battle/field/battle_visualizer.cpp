#include "battle/field/battle_visualizer.h"

#include "battle/playback/time_scale_controller.h"
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "engine/templates/register_component.h"
#include "foundation/assets.h"
#include "foundation/json/record.h"
#include "model/game_context.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleVisualizer)

static std::shared_ptr<Battle> MakePreview() {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    const auto data = std::make_shared<model::BattleData>();
    data->SimulationInfo =
        New<SimulationInfo>(FromJson<SimulationInfo>(Assets::Read("battles/TutorWave1.json")));
    return std::make_shared<Battle>(data, model::BattlePlaybackType::Replay);
}

void BattleVisualizer::Created() {
    const auto* const current = GameContext::Find<std::shared_ptr<Battle>>();
    battle_ = current ? *current : MakePreview();
}

void BattleVisualizer::FirstFrame() {
    Arrangement->SpeedFactor = battle_->WavesCount() > 1 ? NextWaveSpeedFactor : 1;
    Listen(Arrangement->SoldiersArranged, [this] {
        TimeScaleController::Instance()->ResetSpeedUpMultiplier();
        SoldiersArranged.Raise();
    });
    Listen(ActionsFlow->Finished, [this] {
        Finish();
        BattleFinished.Raise();
    });
    Arrangement->StartSquadCreation(battle_->PlayerSquad());
    Arrangement->StartSquadCreation(battle_->OpponentSquad());
}

void BattleVisualizer::Destroyed() { GameClock().Scale = 1; }

void BattleVisualizer::StartBattle() {
    if (ActionsFlow->IsFlowInterrupted()) return;
    battle_->IsRunning = true;
    const LastWave isLastWave = battle_->IsLastOrSingleBattle() ? LastWave::Yes : LastWave::No;
    ActionsFlow->StartExecution(
        CreateActions(*BattleGrid::Instance(), *battle_->CurrentSimulationInfo(), isLastWave));
    ApplySpeed();
}

void BattleVisualizer::StopBattle() {
    ActionsFlow->StopExecution();
    Finish();
}

void BattleVisualizer::Finish() {
    battle_->IsRunning = false;
    TimeScaleController::Instance()->ResetSpeedUpMultiplier();
}

void BattleVisualizer::PrepareNextWave() {
    battle_->PrepareNextBattle();
    BattleGrid& grid = *BattleGrid::Instance();
    grid.HideAllBattlefieldEffects();
    NextWaveBegins.Raise();
    Arrangement->StartArrangement(grid.AliveSoldiers());
    Arrangement->StartSquadCreation(battle_->OpponentSquad());
    ApplySpeed();
}

void BattleVisualizer::SetSpeedUp(float factor) {
    speedUp_ = factor;
    if (battle_->IsRunning || IsSoldiersArrangementInProgress()) ApplySpeed();
}

void BattleVisualizer::ApplySpeed() const { TimeScaleController::Instance()->SetSpeedUpMultiplier(speedUp_); }

}  // namespace kestrova::battle
