#pragma once

#include "battle/field/battle_grid.h"
#include "battle/shots/shots.h"

namespace kestrova::battle {

/// Options for shots that don't come from the attacker's weapon, such as air strikes and drones.
struct AttackStyle {
    struct Way {
        glm::vec3 Start, End;
    };
    bool HasMissHints = true;
    bool IsFakeHitInsteadOfMiss = false;  // show all shots as hits, even those without damage
    Handle<SceneObject> Muzzle = {};      // null: the weapon's muzzles in turn
    /// Flight path for shots from the sky; empty: from the muzzle to the target.
    std::function<Way(int order)> WayOf = {};
};

/// The soldier at whom an attack is aimed: the victim or, if he is gone, the first living soldier whom it damages. Null
/// if there is none.
Handle<BattleSoldierView> FindTarget(const BattleGrid& grid, const Handle<BattleSoldierView>& victim,
                                     const DamageLog& damage);

/// Fires the shots of an attack and ends after the last hit. Start it when the attacker's animation reaches the moment
/// of firing, but not on a soldier: it would end when his object is deactivated.
Routine FireShots(BattleGrid& grid, Handle<BattleSoldierView> attacker, Handle<BattleSoldierView> victim,
                  DamageLog damage, WeaponAttackInfo attack, AttackStyle style = {});

}  // namespace kestrova::battle
