#pragma once

#include "local_server/call.h"
#include "local_server/missions.h"

namespace kestrova::local_server {

// How hard the missions are. Their enemies are drawn, and no formula knows what cards are worth: squads fight them, and
// how often they win says how strong they are.

// In the campaign the health of the enemies follows from that.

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

// Outside the campaign the player's rank says who comes to fight. From 0, the easiest, to 1, the hardest, each of them has
// his place: so whoever gets stronger wins more of them, until he has risen.

/// The rating of the one at this place, for a player with that rating.
int RatingAt(double place, int playerRating, const GameConfigProvider& rules);
/// The level of enemies with this rating: it grows evenly from one rank's limit to the next one's.
int LevelAt(int rating, const GameConfigProvider& rules);
int LevelFor(const Call& call, double place);

/// A mission as it waits for this player, with what he has done to its enemies.
Mission PlanFor(const ServerProfile& profile, const std::string& id, const GameConfigProvider& rules);

// What the briefings say is found out in fights of the squad that is ready now, and of the best soldiers.

/// Makes it come true for every mission that the player can see. A list with another word gets a new version.
void TellStrengths(Call& call);
/// The same for a rival. Nobody sees his trainings, but the game counts them.
void TellStrength(const Call& call, const networking::RaidOpponentDTO& rival);

}  // namespace kestrova::local_server
