#pragma once

#include "battle/field/battle_grid.h"

namespace kestrova::battle {

/// What a shot or a blow did: who is hurt, thrown, dies or suffers from it later. Ends when everything of it has been
/// seen to begin. Whoever is not on the battlefield any more is left out. Run it on the grid.
Routine Hit(BattleGrid& grid, std::vector<DamageLogItem> damages, WeaponAttackInfo attack,
            Handle<BattleSoldierView> attacker);

/// Runs all of them at once, to the end of the last one.
Routine Together(Component& host, std::vector<Routine> routines);

}  // namespace kestrova::battle
