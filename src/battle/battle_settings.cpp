#include "battle/battle_settings.h"

namespace kestrova::battle {

BattleSettings::BattleSettings(const model::BattlePreparingStateData& state,
                               model::BattlePlaybackType playbackType)
    : BattleLocationName(state.BattleLocationBack.LocationName),
      BackgroundSegments(state.BattleLocationBack.Segments),
      BattlePlaybackType(playbackType),
      IsMultiwaveBattle(true),
      MissionId(state.MissionId),
      DailyBossId(state.DailyBossId),
      BattleType(state.BattleType),
      IsStoryBattle(state.IsStoryBattle) {}

BattleSettings::BattleSettings(const model::BattleData& battle, model::BattlePlaybackType playbackType)
    : BattleLocationName(battle.BattleLocationName),
      BackgroundSegments{0},
      BattlePlaybackType(playbackType),
      Taunt(battle.Taunt) {}

BattleResultData::BattleResultData(const model::BattleData& battle)
    : PlayerBattleResult(battle.BattleResult),
      Reward(battle.TotalReward),
      PlayerSoldiersStateAfterBattle(battle.PlayerArmyResult) {}

void BattleResultData::HealSoldier(int soldierId) {
    const auto found =
        std::ranges::find(PlayerSoldiersStateAfterBattle, soldierId, &model::SoldierBattleResultData::Id);
    if (found != PlayerSoldiersStateAfterBattle.end()) found->Wound = std::make_shared<model::Wound>();
}

}  // namespace kestrova::battle
