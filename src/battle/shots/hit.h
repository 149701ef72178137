#pragma once

#include "battle/field/battle_grid.h"

namespace kestrova::battle {

/// Shows the damage of a shot or blow: health changes, flights, deaths and lasting effects. Ends when all of them have
/// started. Skips soldiers who are no longer on the battlefield. Don't start it on a soldier: it would end when his
/// object is deactivated.
Routine Hit(BattleGrid& grid, std::vector<DamageLogItem> damages, WeaponAttackInfo attack,
            Handle<BattleSoldierView> attacker);

/// Runs all routines at the same time and ends with the last one.
Routine RunTogether(Component& host, std::vector<Routine> routines);

}  // namespace kestrova::battle
