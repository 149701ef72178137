#include "startup/pending_battle.h"

namespace kestrova::startup {

void ResumePendingBattle(model::Player& player) {
    const model::BattlePreparingState battle = player.PendingBattle();
    switch (battle->BattleType) {
        case BattleType::Simple: return player.Arena.ContinueBattle({});  // raids are not prepared
        case BattleType::CampaignMission: return player.Campaign.GoToBattleLocation(battle);
        case BattleType::FarmMission: return player.Farm.GoToBattleLocation(battle);
        case BattleType::BossMission: return player.Bosses.GoToBattleLocation(battle);
        case BattleType::LadderMission: return player.Ladder.GoToBattleLocation(battle);
        case BattleType::VipCampaignMission: return player.VipCampaignChain.GoToBattleLocation(battle);
        case BattleType::DailyBossMission: return player.DailyBossProgress.GoToBattleLocation(battle);
        default: throw ArgumentError(Format("There is no battle type {0}", battle->BattleType));
    }
}

}  // namespace kestrova::startup
