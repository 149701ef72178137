#include "engine/physics/physics_world.h"

namespace kestrova {

namespace {

btCollisionObject& ObjectOf(const btBroadphaseProxy& proxy) {
    return *static_cast<btCollisionObject*>(proxy.m_clientObject);
}
bool IsBody(const btBroadphaseProxy& proxy) {
    return ObjectOf(proxy).getInternalType() == btCollisionObject::CO_RIGID_BODY;
}
Collider& ColliderOf(const btBroadphaseProxy& proxy) {
    return *static_cast<Collider*>(ObjectOf(proxy).getUserPointer());
}

bool IsBelow(const SceneObject& object, const SceneObject& top) {
    for (const SceneObject* each = &object; each; each = each->Parent().Get())
        if (each == &top) return true;
    return false;
}

/// Decides which pairs collide. A rigid body collides only with colliders of the layers in CollidesWith, but not with
/// colliders of its own object and the object's children.
struct PairFilter : btOverlapFilterCallback {
    bool needBroadphaseCollision(btBroadphaseProxy* first, btBroadphaseProxy* second) const override {
        if (IsBody(*first) == IsBody(*second)) return false;
        if (IsBody(*second)) std::swap(first, second);
        const auto& body = *static_cast<RigidBody*>(ObjectOf(*first).getUserPointer());
        const Collider& collider = ColliderOf(*second);
        return body.CollidesWith.Has(collider.Object().Layer) && !IsBelow(collider.Object(), body.Object());
    }
};

/// Calls `Take` for the colliders whose bounding boxes a ray hits.
struct RayCandidates : btBroadphaseRayCallback {
    RayCandidates(glm::vec3 direction, float distance, const std::function<void(Collider&)>& take)
        : Take(take) {
        for (int i = 0; i < 3; ++i) {
            m_rayDirectionInverse[i] = direction[i] == 0 ? btScalar(BT_LARGE_FLOAT) : 1 / direction[i];
            m_signs[i] = m_rayDirectionInverse[i] < 0;
        }
        m_lambda_max = distance;
    }
    bool process(const btBroadphaseProxy* proxy) override {
        if (!IsBody(*proxy)) Take(ColliderOf(*proxy));
        return true;
    }
    const std::function<void(Collider&)>& Take;
};

}  // namespace

PhysicsWorld& PhysicsWorld::Get() {
    // Never destroyed, because the last scene's colliders may be destroyed after static objects.
    static auto& world = *new PhysicsWorld;
    return world;
}

PhysicsWorld::PhysicsWorld() {
    static PairFilter filter;
    tree_.getOverlappingPairCache()->setOverlapFilterCallback(&filter);
    world_.setForceUpdateAllAabbs(false);
    world_.setGravity({0, -9.81f, 0});
}

void PhysicsWorld::Add(Collider& collider) {
    collider.scale_ = collider.Object().World().Scale;
    collider.version_ = collider.Object().WorldVersion();
    collider.shape_ = collider.MakeShape(collider.scale_);
    collider.solid_ = std::make_unique<btCollisionObject>();
    btCollisionObject& solid = *collider.solid_;
    solid.setCollisionShape(collider.shape_.get());
    solid.setUserPointer(&collider);
    solid.setWorldTransform(ToBullet(collider.Pose()));
    solid.setRestitution(1);  // so that only the rigid body's values count
    solid.setFriction(1);
    solid.forceActivationState(ISLAND_SLEEPING);  // its pose is only updated when its object has moved
    world_.addCollisionObject(&solid);
    colliders_.push_back(&collider);
}

void PhysicsWorld::Remove(Collider& collider) {
    world_.removeCollisionObject(collider.solid_.get());
    std::erase(colliders_, &collider);
    collider.solid_.reset();
}

void PhysicsWorld::Add(RigidBody& body) {
    world_.addRigidBody(body.body_.get());
    bodies_.push_back(&body);
}

void PhysicsWorld::Remove(RigidBody& body) {
    world_.removeRigidBody(body.body_.get());
    std::erase(bodies_, &body);
}

void PhysicsWorld::UpdateMoved() {
    for (Collider* each : colliders_)
        if (each->Object().WorldVersion() != each->version_) UpdateMoved(*each);
}

void PhysicsWorld::UpdateMoved(Collider& collider) {
    const Transform pose = collider.Pose();
    collider.version_ = collider.Object().WorldVersion();
    if (pose.Scale != collider.scale_) {
        auto resized = collider.MakeShape(pose.Scale);
        collider.solid_->setCollisionShape(resized.get());
        collider.shape_ = std::move(resized);
        collider.scale_ = pose.Scale;
    }
    collider.solid_->setWorldTransform(ToBullet(pose));
    world_.updateSingleAabb(collider.solid_.get());
}

void PhysicsWorld::Cast(const Ray& ray, float distance, LayerMask layers,
                        const std::function<void(const RayHit&)>& found) {
    if (ray.Direction == glm::vec3(0)) return;
    UpdateMoved();
    const Ray line{ray.Origin, glm::normalize(ray.Direction)};
    const std::function<void(Collider&)> take = [&](Collider& collider) {
        if (!layers.Has(collider.Object().Layer)) return;
        const auto meeting = collider.Intersect(line);
        if (meeting && meeting->Distance <= distance)
            found({collider, line.Origin + line.Direction * meeting->Distance, meeting->Normal,
                   meeting->Distance});
    };
    RayCandidates candidates(line.Direction, distance, take);
    tree_.rayTest(ToBullet(line.Origin), ToBullet(line.Origin + line.Direction * distance), candidates);
}

void PhysicsWorld::Step() {
    constexpr int mostSteps = 8;
    if (bodies_.empty()) return;
    UpdateMoved();
    for (RigidBody* each : bodies_) each->TakeMovedPose();
    world_.stepSimulation(GameClock().Delta, mostSteps);
}

}  // namespace kestrova
