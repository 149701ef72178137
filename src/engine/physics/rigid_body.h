#pragma once

#include "engine/core.h"
#include "engine/layers.h"

class btCollisionShape;
class btRigidBody;

namespace kestrova {

/// Moves its object by gravity and forces, with the shape of the object's collider. If the object has no collider, but
/// a parent has a RigidBody, this one is only a point of the parent's body: Push and SetUsesGravity then act on the
/// parent's body.
class RigidBody : public Component {
    COMPONENT(RigidBody, Component)
    FIELD(float, Mass, 1)
    FIELD(bool, IsKinematic)  // whether code moves the object instead of physics
    FIELD(bool, UsesGravity, true)
    FIELD(LayerMask, CollidesWith, 1)  // the layer "Default", e.g. the ground

    RigidBody();
    ~RigidBody() override;

    void SetKinematic(bool isKinematic);
    void SetUsesGravity(bool usesGravity);
    glm::vec3 Velocity() const;
    void SetVelocity(glm::vec3 velocity);
    void SetAngularVelocity(glm::vec3 radiansPerSecond);
    void Push(glm::vec3 force);  // applies the force for 1/60 of a second

    void Enabled() override;
    void Disabled() override;

private:
    friend class PhysicsWorld;
    class Follower;

    Handle<RigidBody> BodyAbove() const;  // the parent's body if this one is a point of it, or null
    void Start();
    void End();
    void ApplyGravity();
    void TakeMovedPose();

    std::unique_ptr<btCollisionShape> shape_;
    std::unique_ptr<Follower> follower_;  // moves the object with the body
    std::unique_ptr<btRigidBody> body_;
    std::uint32_t version_ = 0;  // WorldVersion after physics last moved the object
    glm::vec3 middle_{0};        // the shape's centre relative to the object
};

}  // namespace kestrova
