#pragma once

#include "battle/field/battle_grid.h"
#include "battle/shots/shots.h"

namespace kestrova::battle {

/// What differs when the shots do not come from the attacker's weapon.
struct AttackStyle {
    struct Way {
        glm::vec3 Start, End;
    };
    bool HasMissHints = true;
    bool IsEachShotAHit = false;               // also those that hurt nobody
    Handle<SceneObject> Muzzle = {};           // none: those of the weapon, one after the other
    std::function<Way(int order)> WayOf = {};  // from the sky; none: from a muzzle to the target
};

/// Whom an attack is shown at: its victim or, if he is gone, anybody whom it hurts. None: nobody is left.
Handle<BattleSoldierView> FindTarget(const BattleGrid& grid, const Handle<BattleSoldierView>& victim,
                                     const DamageLog& damage);

/// Fires the shots of an attack and ends when the last hit has been seen. Run it on the grid, from the moment in which
/// the shooter pulls the trigger.
Routine FireShots(BattleGrid& grid, Handle<BattleSoldierView> attacker, Handle<BattleSoldierView> victim,
                  DamageLog damage, WeaponAttackInfo attack, AttackStyle style = {});

}  // namespace kestrova::battle
