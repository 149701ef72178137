#pragma once

#include "battle/field/battle_grid.h"
#include "battle/shots/shots.h"

namespace kestrova::battle {

/// What differs when the shots come from the sky.
struct AttackStyle {
    bool HasMissHints = true;
    bool IsEachShotAHit = false;                                         // also those that hurt nobody
    std::function<glm::vec3(int order, glm::vec3 target)> StartOf = {};  // none: the muzzle
};

/// Fires the shots of an attack and ends when the last hit has been seen. Run it on the grid, from the moment in which
/// the shooter pulls the trigger.
Routine FireShots(BattleGrid& grid, Handle<BattleSoldierView> attacker, Handle<BattleSoldierView> victim,
                  DamageLog damage, WeaponAttackInfo attack, AttackStyle style = {});

}  // namespace kestrova::battle
