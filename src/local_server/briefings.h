#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

// A briefing warns of strong enemies by comparing their level with the squad's number of trainings, which says little
// about soldiers and cards. So the server simulates the mission with the squads that the player may have when he reads
// the briefing. It then sends the enemies' level with which the client's warning is right most often.

/// The squad's level as the client calculates it from the number of trainings.
float SquadLevelOf(const std::vector<Ref<networking::SoldierDTO>>& squad);
/// Updates the enemies' level in the summaries of all missions that the player can see. A list that changes gets a new
/// version.
void UpdateMissionLevels(Call& call);
/// Sets the number of a rival's trainings so that the client's warning is right. The client does not show the number.
void SetTrainingsForWarning(const Call& call, const networking::RaidOpponentDTO& rival);

}  // namespace kestrova::local_server
