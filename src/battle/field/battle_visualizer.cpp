#include "battle/field/battle_visualizer.h"

#include "battle/battle_location.h"
#include "battle/camera/battle_camera_manager.h"
#include "battle/playback/time_scale_controller.h"
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "engine/templates/register_component.h"
#include "foundation/assets.h"
#include "foundation/format.h"
#include "foundation/json/record.h"
#include "foundation/logger.h"
#include "model/game_context.h"
#include "ui/overlays/loading_screen.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleVisualizer)

static std::shared_ptr<Battle> MakePreview() {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    const auto data = std::make_shared<model::BattleData>();
    data->SimulationInfo =
        New<SimulationInfo>(FromJson<SimulationInfo>(Assets::Read("battles/TutorWave1.json")));
    std::string& opponents = data->SimulationInfo->BattleInfo->DefenderSquad().Name;
    opponents = ui::Loc::GetTranslation("OpponentSelectionScreen", opponents);
    return std::make_shared<Battle>(data, model::BattlePlaybackType::Replay);
}

void BattleVisualizer::Created() {
    const auto* const current = GameContext::Find<std::shared_ptr<Battle>>();
    battle_ = current ? *current : MakePreview();
}

void BattleVisualizer::FirstFrame() {
    Arrangement->SpeedFactor = battle_->Settings().IsMultiwaveBattle ? NextWaveSpeedFactor : 1;
    Listen(Arrangement->SquadCreated, [this](Camp) { ApplySpeed(); });  // the soldiers start to run
    Listen(Arrangement->SoldiersArranged, [this] {
        TimeScaleController::Instance()->ResetSpeedUpMultiplier();
        SoldiersArranged.Raise();
    });
    Listen(ActionsFlow->Finished, [this] {
        Finish();
        BattleFinished.Raise();
    });
    if (GameContext::Find<BattleLocation>()) FadeIn();
    battle_->StartTimer();
    Arrangement->StartSquadCreation(battle_->PlayerSquad());
    Arrangement->StartSquadCreation(battle_->OpponentSquad());
}

/// Keeps the loading screen's picture until the soldiers run, so that the player doesn't see how they are created.
void BattleVisualizer::FadeIn() {
    constexpr float CAMERA_FADE_DEFAULT_TIME = 0.8f;
    constexpr double DELAY_BEFORE_FADE_IN = 0.4;
    const auto picture = ui::LoadingScreen::Instance();
    picture->KeepPicture();
    Listen(Arrangement->SquadCreated, [this, picture](Camp camp) {
        if (camp == Camp::Attacker)
            CallAfter(DELAY_BEFORE_FADE_IN, [picture] { picture->Dissolve(CAMERA_FADE_DEFAULT_TIME); });
    });
}

void BattleVisualizer::Destroyed() {
    if (const auto picture = ui::LoadingScreen::Instance())
        picture->Dissolve(0);  // the scene may end before the soldiers run
    TimeScaleController::Instance()->StopSlowMotion();
    TimeScaleController::Instance()->ResetSpeedUpMultiplier();
}

/// Empty if the log is invalid: the battle then continues without showing the wave.
static std::vector<ActionsSet> ActionsOf(const Battle& battle) {
    const LastWave isLastWave = battle.IsLastOrSingleBattle() ? LastWave::Yes : LastWave::No;
    try {
        return CreateActions(*BattleGrid::Instance(), *battle.CurrentSimulationInfo(), isLastWave);
    } catch (const std::exception& error) {
        Logger::LogError(Format("The wave cannot be shown: {0}", error.what()), DebugGroup::BATTLE);
        return {};
    }
}

void BattleVisualizer::ContinueBattle() {
    constexpr float RESET_CAMERA_TIME = 2;
    if (const auto camera = BattleCameraManager::Instance())
        camera->TweenCameraToBattleInitialState(RESET_CAMERA_TIME / speedUpMultiplier_);
    battle_->ContinueBattle();
}

void BattleVisualizer::StartBattle() {
    if (ActionsFlow->IsFlowInterrupted()) return;
    battle_->IsRunning = true;
    ActionsFlow->StartExecution(ActionsOf(*battle_));
    for (const auto& each : BattleGrid::Instance()->AliveSoldiers()) each->IsIngameInteractionEnabled = true;
    ApplySpeed();
}

void BattleVisualizer::StopBattle() {
    ActionsFlow->StopExecution();
    Finish();
}

void BattleVisualizer::EndFight() {
    Arrangement->StopRoutines();
    BattleGrid::Instance()->StopRoutines();
    Fight->SetActive(false);
    TimeScaleController::Instance()->StopSlowMotion();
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

void BattleVisualizer::SetSpeedUpMultiplier(float factor) {
    speedUpMultiplier_ = factor;
    if (battle_->IsRunning || IsSoldiersArrangementInProgress()) ApplySpeed();
}

void BattleVisualizer::ApplySpeed() const {
    TimeScaleController::Instance()->SetSpeedUpMultiplier(speedUpMultiplier_);
}

}  // namespace kestrova::battle
