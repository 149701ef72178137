#pragma once

#include "battle/field/battle_grid.h"
#include "foundation/random.h"

namespace kestrova {
class ParticleSystem;
}

namespace kestrova::battle {

/// The combat drone: it comes in from above the picture, fights for its owner and leaves the same way.
class Quadrocopter : public Component {
    COMPONENT(Quadrocopter, Component)
    FIELD(Handle<SceneObject>, Root)  // the model
    FIELD(Handle<SceneObject>, Muzzle)
    FIELD(Handle<ParticleSystem>, Dust)
    FIELD(float, AttackHeight, 1.5f)
    FIELD(float, AttackDistance, 1.2f)  // from the target
    Handle<BattleSoldierView> Owner;
    kestrova::Random Random;

    Routine FlyIn(const SceneObject& target);  // also when it is on its way out
    void Attack();
    void FlyOut();  // and is gone
    void Frame() override;

private:
    glm::vec3 hover_{0}, approach_{0, 0, 1};
};

/// Run it on the grid, from the moment in which the soldier sends it up.
Routine AttackWithDrone(BattleGrid& grid, Handle<BattleSoldierView> attacker,
                        Handle<BattleSoldierView> victim, DamageLog damage, WeaponAttackInfo attack);

}  // namespace kestrova::battle
