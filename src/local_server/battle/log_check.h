#pragma once

#include "foundation/battle/battle_info.h"

namespace kestrova::local_server {

/// Plays a log with books of its own and says where it could not be shown: "12 Move: (Attacker3) is dead." Nothing: it
/// is legal. `before` holds the squads as they were when the wave began.
std::vector<std::string> CheckBattleLog(const BattleInfo& before, const SimulationInfo& played);

}  // namespace kestrova::local_server
