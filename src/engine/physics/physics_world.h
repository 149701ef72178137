#pragma once

#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"

#include <btBulletDynamicsCommon.h>

namespace kestrova {

inline btVector3 ToBullet(glm::vec3 v) { return {v.x, v.y, v.z}; }
inline btTransform ToBullet(const Transform& at) {
    const glm::quat& turn = at.Rotation;
    return btTransform(btQuaternion(turn.x, turn.y, turn.z, turn.w), ToBullet(at.Position));
}
inline glm::vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }

/// Wraps the library Bullet, which finds nearby colliders and moves the rigid bodies. Where a ray hits is calculated by
/// the colliders themselves, because Bullet's results are off by up to a tenth of a unit.
class PhysicsWorld {
public:
    static PhysicsWorld& Get();

    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Add(RigidBody& body);
    void Remove(RigidBody& body);

    void Cast(const Ray& ray, float distance, LayerMask layers,
              const std::function<void(const RayHit&)>& found);
    void Step();

private:
    PhysicsWorld();
    void UpdateMoved();
    void UpdateMoved(Collider& collider);

    btDefaultCollisionConfiguration configuration_;
    btCollisionDispatcher dispatcher_{&configuration_};
    btDbvtBroadphase tree_;
    btSequentialImpulseConstraintSolver solver_;
    btDiscreteDynamicsWorld world_{&dispatcher_, &tree_, &solver_, &configuration_};
    std::vector<Collider*> colliders_;
    std::vector<RigidBody*> bodies_;
};

}  // namespace kestrova
