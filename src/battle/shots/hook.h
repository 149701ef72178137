#pragma once

#include "battle/field/battle_grid.h"
#include "engine/render/lines.h"

namespace kestrova::battle {

/// A rope that hangs between two objects.
class Rope : public LineRenderer {
    COMPONENT(Rope, LineRenderer)
    Handle<SceneObject> From, To;

    void LateFrame() override;
};

/// Fires a hook on a rope. It pulls the victim by his foot, then returns to the weapon. Don't start it on a soldier: it
/// would end when his object is deactivated.
Routine ThrowHook(BattleGrid& grid, Handle<BattleSoldierView> attacker, Handle<BattleSoldierView> victim,
                  DamageLog damage, WeaponAttackInfo attack);

}  // namespace kestrova::battle
