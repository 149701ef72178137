#include "startup/pending_battle.h"

#include "foundation/logger.h"

namespace kestrova::startup {

/// None: a type that this version of the game does not know.
static model::BattleLauncher* FindLauncher(model::Player& player, BattleType type) {
    switch (type) {
        case BattleType::Simple: return &player.Arena;
        case BattleType::CampaignMission: return &player.Campaign;
        case BattleType::FarmMission: return &player.Farm;
        case BattleType::BossMission: return &player.Bosses;
        case BattleType::LadderMission: return &player.Ladder;
        case BattleType::VipCampaignMission: return &player.VipCampaignChain;
        case BattleType::DailyBossMission: return &player.DailyBossProgress;
        default: return nullptr;
    }
}

bool ResumePendingBattle(model::Player& player) {
    const model::BattlePreparingState battle = player.PendingBattle();
    if (!battle || !player.Battles.Prepare || !player.Battles.Show) return false;
    model::BattleLauncher* const launcher = FindLauncher(player, battle->BattleType);
    if (!launcher) Logger::LogError(Format("There is no battle type {0}", battle->BattleType));
    else if (battle->BattleType == BattleType::Simple)
        launcher->ContinueBattle({});  // raids are not prepared
    else launcher->GoToBattleLocation(battle);
    return launcher != nullptr;
}

}  // namespace kestrova::startup
