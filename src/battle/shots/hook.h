#pragma once

#include "battle/field/battle_grid.h"
#include "engine/render/lines.h"

namespace kestrova::battle {

/// Hangs between two things.
class Rope : public LineRenderer {
    COMPONENT(Rope, LineRenderer)
    Handle<SceneObject> From, To;

    void LateFrame() override;
};

/// A hook flies out on its rope, holds on to the victim's feet while he suffers from it, and comes back. Run it on the
/// grid.
Routine ThrowHook(BattleGrid& grid, Handle<BattleSoldierView> attacker, Handle<BattleSoldierView> victim,
                  DamageLog damage, WeaponAttackInfo attack);

}  // namespace kestrova::battle
