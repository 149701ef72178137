#pragma once

#include "battle/field/battle_grid.h"
#include "foundation/random.h"

namespace kestrova {
class ParticleSystem;
}

namespace kestrova::battle {

/// The combat drone. It flies in from above the screen's edge, shoots for its owner and flies out again.
class Quadrocopter : public Component {
    COMPONENT(Quadrocopter, Component)
    FIELD(Handle<SceneObject>, Root)  // the model
    FIELD(Handle<SceneObject>, Muzzle)
    FIELD(Handle<ParticleSystem>, Dust)
    FIELD(float, AttackHeight, 1.5f)
    FIELD(float, AttackDistance, 1.2f)  // from the target
    Handle<BattleSoldierView> Owner;
    kestrova::Random Random;

    Routine FlyIn(const SceneObject& target);  // also turns a drone back that is flying out
    void Attack();
    void FlyOut();  // destroys the drone when it has left the screen
    void Frame() override;

private:
    glm::vec3 hover_{0}, approach_{0, 0, 1};
};

/// Lets a drone fly in, shoot and fly out. Don't start it on a soldier: it would end when his object is deactivated.
Routine AttackWithDrone(BattleGrid& grid, Handle<BattleSoldierView> attacker,
                        Handle<BattleSoldierView> victim, DamageLog damage, WeaponAttackInfo attack);

}  // namespace kestrova::battle
