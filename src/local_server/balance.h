#pragma once

#include "local_server/call.h"
#include "local_server/missions.h"

namespace kestrova::local_server {

// How hard the missions are. Their enemies are drawn, and no formula knows what cards are worth: squads fight them, and
// how often they win says how strong the enemies may be. In the campaign these are squads of the players for whom a
// mission is made, and the health of its enemies follows; all other missions are made for one player and his squad.

/// For whom a mission is made, and how often they should win it.
struct MissionPlan {
    int Soldiers;
    int Level;
    double Share;
};
MissionPlan PlanOf(int campaignIndex);

using Waves = std::vector<SquadInfo::Soldiers>;
Waves DrawWaves(const Mission& mission, const GameConfigProvider& rules);
/// Whether the squad wins all waves, one after the other. Before each one it uses the help that it has brought, and
/// sends its planes with this strike.
bool Survives(const Ref<SquadInfo>& squad, const Waves& waves, std::uint32_t seed,
              const GameConfigProvider& rules, const AirStrikeInfo& strike = {});
/// How often those for whom it is made win the mission.
double ShareWon(const Mission& mission, const MissionPlan& plan, const GameConfigProvider& rules);
/// The health with which its enemies keep the plan, as Mission::Health.
double WeighEnemies(Mission mission, const MissionPlan& plan, const GameConfigProvider& rules);

/// The highest level of enemies whom the player's best soldiers, well and rested, beat as often as they should. For
/// each try, by its number, enemies of a level are drawn.
int MatchingLevel(const Call& call, const std::function<Waves(int level, int number)>& draw);
/// The same for missions, by their ids.
int MatchingMissionLevel(const Call& call, const std::function<std::string(int level, int number)>& idOf);
/// For missions that stand alone, because one may be far harder than others of its level: of those so much lower to so
/// much higher than the matching level the one that they beat closest to as often as they should.
Mission MatchingMission(const Call& call, const std::function<std::string(int level)>& idOf, int lowest,
                        int highest);

}  // namespace kestrova::local_server
