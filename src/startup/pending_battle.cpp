#include "startup/pending_battle.h"

#include "foundation/logger.h"

namespace kestrova::startup {

bool ResumePendingBattle(model::Player& player) {
    const model::BattlePreparingState battle = player.PendingBattle();
    if (!battle || !player.Battles.Prepare || !player.Battles.Show) return false;
    model::BattleLauncher* const launcher = player.FindLauncher(battle->BattleType);
    if (!launcher) Logger::LogError(Format("There is no battle type {0}", battle->BattleType));
    else if (battle->BattleType == BattleType::Simple || battle->BattleType == BattleType::Revenge)
        launcher->ContinueBattle({});  // battles with other players are not prepared
    else launcher->GoToBattleLocation(battle);
    return launcher != nullptr;
}

}  // namespace kestrova::startup
