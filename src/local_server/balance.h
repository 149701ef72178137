#pragma once

#include "local_server/call.h"
#include "local_server/missions.h"

namespace kestrova::local_server {

// How hard the missions are. In the campaign squads of the players for whom a mission is made fight its enemies, since no
// formula knows what cards are worth, and the enemies' health follows.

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

// Outside the campaign the player's rating says who comes to fight. From 0, the easiest, to 1, the hardest, each of them has
// his place: whoever gets stronger beats more of them, until he has risen.

constexpr double PlaceOf(int number, int count) { return number / std::max(1.0, count - 1.0); }
/// The rating of the one at this place, for a player with that rating.
int RatingAt(double place, int playerRating, const GameConfigProvider& rules);
/// The level of enemies with this rating: it grows evenly from one rank's limit to the next one's.
int LevelAt(int rating, const GameConfigProvider& rules);
/// The easiest are never above the player's best soldier: his rating may be that of an army that he has retired.
int LevelFor(const Call& call, double place);

/// A mission as it waits for this player, with what he has done to its enemies. A league's id stands for its next battle.
Mission PlanFor(const ServerProfile& profile, const std::string& id, const GameConfigProvider& rules);

}  // namespace kestrova::local_server
