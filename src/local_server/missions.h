#pragma once

#include "configuration/game_config_provider.h"
#include "foundation/battle/battle_info.h"
#include "networking/dto/mission_dto.h"

namespace kestrova::local_server {

/// A mission. Everything about it is drawn from its id, so the briefing shows who is fought. Ids end with a level:
/// "FarmMission_12_2_7".
struct Mission {
    std::string Id;
    std::string NameKey;
    MissionType Type;
    int Level;
    int WavesCount;
    double Health;  // of its enemies, compared with what their level gives
    BattleLocationBack Place;
    int LeaderHealth = 0;       // what earlier battles have left of the last enemy; 0: he is whole
    bool WasWonBefore = false;  // it can be won again, but pays little then
};

/// As it is for everybody. What waits for one player is told by PlanFor in balance.h.
Mission PlanMission(const std::string& id, const GameConfigProvider& rules);
/// The id of a daily boss's mission ends with its stage, not with a level.
Mission PlanDailyBoss(const std::string& id, int level, const GameConfigProvider& rules);
/// What the briefing shows.
Ref<networking::MissionSummaryDTO> Summarize(const Mission& mission, const GameConfigProvider& rules);
networking::MissionSummaries SummarizeAll(const std::vector<std::string>& ids,
                                          const GameConfigProvider& rules);

/// Which soldiers may go.
networking::InitMissionConditionDTO ConditionOf(const Mission& mission);
/// What a victory brings in all; each enemy carries his share.
PlayerReward RewardOf(const Mission& mission, const GameConfigProvider& rules);
SquadInfo::Soldiers DrawEnemies(const Mission& mission, int waveIndex, const GameConfigProvider& rules);

/// What the dead of a squad bring.
PlayerReward LootOf(const SquadInfo& squad);
PlayerReward Sum(const PlayerReward& a, const PlayerReward& b);

std::vector<std::string> CampaignMissionIds(const GameConfigProvider& rules);

}  // namespace kestrova::local_server
