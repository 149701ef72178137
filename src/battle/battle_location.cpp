#include "battle/battle_location.h"

#include "analytics/analytic_events.h"
#include "battle/battle_analytics.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "scene/scene_loading_controller.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

BattleLocation::BattleLocation(BattleSurroundings surroundings, const model::BattlePreparingState& state,
                               model::IBattleLauncher& launcher)
    : Location(surroundings.Game), surroundings_(std::move(surroundings)), launcher_(&launcher) {
    surroundings_.Player.SetPendingBattle(state);
    AnalyticLogger::TryLogEngaged(surroundings_.Player.Profile().AttacksCount);
    Prepare(state);
}

BattleLocation::BattleLocation(BattleSurroundings surroundings, std::shared_ptr<const model::BattleData> data,
                               model::BattlePlaybackType playbackType)
    : Location(surroundings.Game), surroundings_(std::move(surroundings)) {
    Enter(std::make_shared<Battle>(std::move(data), playbackType));
}

void BattleLocation::Prepare(const model::BattlePreparingState& state) {
    networking::IBattlePreparationComponent* const own = launcher_->Preparation();
    Enter(std::make_shared<Battle>(surroundings_.Player, state, *launcher_,
                                   own ? *own : surroundings_.Preparation));
}

void BattleLocation::Enter(std::shared_ptr<Battle> battle) {
    battle_ = std::move(battle);
    desynchronized_ = battle_->BattleFlowDesynchronized.Connect(this, &BattleLocation::ReloadBattle);
}

void BattleLocation::OnEntering() { Platform::Get().KeepScreenOn(true); }

void BattleLocation::LeaveBattle() {
    LogBattleFinish(*battle_, FinishReason::Leave);
    battle_->LeaveBattle();
    GoToCommandCenter();
}

void BattleLocation::ReplayBattle() {
    using enum model::BattlePlaybackType;
    Enter(std::make_shared<Battle>(battle_->LastWave(),
                                   battle_->Settings().IsReport() ? Replay : ReplayFromBattle));
    Game.LoadScene(scene::SceneLoadingController::Instance()->LoadedScene());
}

/// Reloads the battle when the server's state differs from the client's.
void BattleLocation::ReloadBattle(ServerState state) {
    if (state == ServerState::Known) return GoOnWithPendingBattle();
    login_ = surroundings_.Player.Updated.Once([this] { GoOnWithPendingBattle(); });
    Game.RefreshState();
}

static void SayThatItIsOver() {
    const auto text = [](const char* key) { return ui::Loc::GetTranslation("ErrorMessages", key); };
    if (const auto popups = ui::CommonPopupManager::Instance())
        popups->ShowNotice({.Title = text("BattleIsOverTitle"),
                            .Message = text("BattleIsOverText"),
                            .ButtonText = text("BattleIsOverButton"),
                            .Icon = "BattleIsOverSign"});
}

void BattleLocation::GoOnWithPendingBattle() {
    const model::BattlePreparingState state = surroundings_.Player.PendingBattle();
    if (!state) {
        SayThatItIsOver();
        return GoToCommandCenter();
    }
    if (state->MissionId != battle_->Settings().MissionId)  // another mission, started on another device
        return surroundings_.LeadToPendingBattle(login_);
    Prepare(state);
    Game.LoadScene(scene::SceneLoadingController::Instance()->LoadedScene());
}

}  // namespace kestrova::battle
