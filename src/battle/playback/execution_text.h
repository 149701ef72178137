#pragma once

#include "battle/field/battle_grid.h"

namespace kestrova::battle {

/// What the log tells when an entry begins to be shown: "Execute MOVE ACTION, target position - (3, 1); Actor - …".
std::string DescribeExecution(const BattleGrid& grid, const ActionLog& log);

// The steps of an attack write the same lines as they begin.
void TraceRun(const BattleSoldierView& actor, Position target);
void TraceJump(const BattleSoldierView& actor, Position target, const char* kind = "TELEPORT");
void TraceWeaponChange(const BattleSoldierView& actor, WeaponName weapon);

}  // namespace kestrova::battle
