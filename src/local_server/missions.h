#pragma once

#include "configuration/game_config_provider.h"
#include "foundation/battle/battle_info.h"
#include "local_server/mission_design.h"
#include "networking/dto/mission_dto.h"

namespace kestrova::local_server {

/// A mission. Its id is the seed for everything random, so that briefing and battle have the same enemies. Ids end with
/// the level: "FarmMission_12_2_7" has level 7.
struct Mission {
    std::string Id;
    std::string NameKey;
    MissionType Type;
    int Level;
    int WavesCount;
    double Health;  // multiplies the health that enemies have by their level
    BattleLocationBack Place;
    int LeaderHealth = 0;       // health of the last enemy after earlier battles; 0: full health
    bool WasWonBefore = false;  // a repeated victory brings a small reward
};

/// The number of supply runs that the map offers together.
constexpr int SupplyRunsCount = 5;

/// The mission as it is for every player. PlanFor in balance.h returns it as changed by time and one player's battles.
Mission PlanMission(const std::string& id, const GameConfigProvider& rules);
/// The mission of a daily boss. It needs `level`, since its id ends with the stage instead.
Mission PlanDailyBoss(const std::string& id, int level, const GameConfigProvider& rules);
/// A row of assets/configuration/MissionsHealth.json, which the command "career campaign" (players/career) writes.
struct WeighedMission {
    RECORD(WeighedMission)
    FIELD(double, Victories)  // MissionDesign::Victories for which the health was found
    FIELD(double, Health, 1)  // for Mission::Health

    /// A default row if the design has none yet.
    static WeighedMission Of(const std::string& designName);
};
/// The enemies of a wave. Outside the campaign, their number rises with the level: the first and the last come once,
/// those between them as often as needed. They use one ability, and beginners meet none.
std::vector<WaveEnemy> EnemiesIn(const Mission& mission, int waveIndex);
/// A designed mission outside the campaign, with enemies of this level.
Mission PlanAt(const std::string& designName, int level, const GameConfigProvider& rules);
/// The mission's description for the briefing: level, reward, condition and enemies.
Ref<networking::MissionSummaryDTO> Summarize(const Mission& mission, const GameConfigProvider& rules);
networking::MissionSummaries SummarizeAll(const std::vector<std::string>& ids,
                                          const GameConfigProvider& rules);

/// The soldier classes that the mission requires or forbids.
networking::InitMissionConditionDTO ConditionOf(const Mission& mission);
/// The whole reward for a victory. MakeWaveEnemies divides it among the enemies.
PlayerReward RewardOf(const Mission& mission, const GameConfigProvider& rules);
SquadInfo::Soldiers MakeWaveEnemies(const Mission& mission, int waveIndex, const GameConfigProvider& rules);

/// The reward that the squad's dead soldiers carried.
PlayerReward LootOf(const SquadInfo& squad);
PlayerReward Sum(const PlayerReward& a, const PlayerReward& b);

std::vector<std::string> CampaignMissionIds(const GameConfigProvider& rules);

}  // namespace kestrova::local_server
