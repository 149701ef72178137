#include "startup/pending_battle.h"

#include "foundation/logger.h"
#include "model/lost_request.h"
#include "ui/overlays/loading_screen.h"

namespace kestrova::startup {

/// True for a battle against another player. Such battles have no preparation.
static bool IsRaid(const model::BattlePreparingState& battle) {
    return battle->BattleType == BattleType::Simple || battle->BattleType == BattleType::Revenge;
}

bool ResumePendingBattle(model::Player& player) {
    const model::BattlePreparingState battle = player.PendingBattle();
    if (!battle || !player.Battles.Prepare || !player.Battles.Show) return false;
    model::BattleLauncher* const launcher = player.FindLauncher(battle->BattleType);
    if (!launcher) Logger::LogError(Format("There is no battle type {0}", battle->BattleType));
    else if (IsRaid(battle)) launcher->ContinueBattle({});
    else launcher->GoToBattleLocation(battle);
    return launcher != nullptr;
}

void EnterPendingBattle(model::Player& player, Connection& lost) {
    const model::BattlePreparingState battle = player.PendingBattle();
    // Only a raid still waits for the server. For other battles, ResumePendingBattle has already left the scene, which
    // may have destroyed `lost`.
    if (!ResumePendingBattle(player) || !IsRaid(battle)) return;
    ui::LoadingScreen::Instance()->Show();
    lost = model::WhenRequestLost(player, [] { ui::LoadingScreen::Instance()->Hide(); });
}

}  // namespace kestrova::startup
