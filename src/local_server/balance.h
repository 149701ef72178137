#pragma once

#include "local_server/missions.h"

namespace kestrova::local_server {

// How hard the campaign is. Its missions' enemies are drawn, and no formula knows what their cards are worth: squads
// of the players for whom a mission is made fight it, and the health of its enemies follows from how often they win.

/// For whom a mission is made, and how often they should win it.
struct MissionPlan {
    int Soldiers;
    int Level;
    double Share;
};
MissionPlan PlanOf(int campaignIndex);

/// Whether the squad wins all waves, one after the other, without help in between.
bool Survives(const Ref<SquadInfo>& squad, const std::vector<SquadInfo::Soldiers>& waves, std::uint32_t seed,
              const GameConfigProvider& rules);
/// How often those for whom it is made win the mission.
double ShareWon(const Mission& mission, const MissionPlan& plan, const GameConfigProvider& rules);
/// The health with which its enemies keep the plan, as Mission::Health.
double WeighEnemies(Mission mission, const MissionPlan& plan, const GameConfigProvider& rules);

}  // namespace kestrova::local_server
