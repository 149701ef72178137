#pragma once

#include "battle/playback/attack_actions.h"

namespace kestrova::battle {

/// What the log tells when an entry begins to be shown: "Execute RELOAD ACTION; Actor - …". Attacks and runs, which may
/// have taken in others, write their own lines as each step begins.
std::string DescribeExecution(const BattleGrid& grid, const ActionLog& log);

void TraceRun(const BattleSoldierView& actor, Position target);
void TraceBlow(const AttackParties& parties, WeaponName weapon, Blow kind);
void TraceFatalThrow(const BattleSoldierView& actor, WeaponName weapon);
void TraceJump(const BattleSoldierView& actor, Position target, const char* kind = "TELEPORT");
void TraceWeaponChange(const BattleSoldierView& actor, WeaponName weapon);

}  // namespace kestrova::battle
