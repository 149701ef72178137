#pragma once

#include "foundation/battle/battle_info.h"

namespace kestrova::local_server {

/// Checks a battle's log independently of BattleWriter. Returns a text for each entry that the client could not play,
/// such as "12 Move: (Attacker3) is dead." `before` has the squads as they were at the start of the wave.
std::vector<std::string> CheckBattleLog(const BattleInfo& before, const SimulationInfo& played);

}  // namespace kestrova::local_server
