#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

// A briefing compares trainings, and nobody knows from them what soldiers and cards are worth. So the squads that may
// stand there when it is read fight the enemies on trial, and the game gets the level with which it errs least.

/// As the game counts it.
float LevelOf(const std::vector<Ref<networking::SoldierDTO>>& squad);
/// For every mission that the player can see. A list that says something new gets another version.
void TellStrengths(Call& call);
/// The same for a rival, whose trainings nobody sees.
void TellStrength(const Call& call, const networking::RaidOpponentDTO& rival);

}  // namespace kestrova::local_server
