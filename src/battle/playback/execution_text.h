#pragma once

#include "battle/playback/attack_actions.h"

namespace kestrova::battle {

/// The developers' log line for the start of an action: "Execute RELOAD ACTION; Actor - …". Empty for attacks and runs:
/// they may be combined, so the Trace functions log each of their steps.
std::string DescribeExecution(const BattleGrid& grid, const ActionLog& log);

void TraceRun(const BattleSoldierView& actor, Position target);
void TraceBlow(const AttackParties& parties, WeaponName weapon, Blow kind);
void TraceFatalThrow(const BattleSoldierView& actor, WeaponName weapon);
void TraceJump(const BattleSoldierView& actor, Position target, const char* kind = "TELEPORT");
void TraceWeaponChange(const BattleSoldierView& actor, WeaponName weapon);

}  // namespace kestrova::battle
