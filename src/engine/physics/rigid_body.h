#pragma once

#include "engine/core.h"
#include "engine/layers.h"

class btCollisionShape;
class btRigidBody;

namespace kestrova {

/// Makes its object fall, fly and tumble, in the shape of the object's collider. One without a collider below another
/// is a point of that body: gravity and pushes on it act there.
class RigidBody : public Component {
    COMPONENT(RigidBody, Component)
    FIELD(float, Mass, 1)
    FIELD(bool, IsKinematic)  // moved by code instead
    FIELD(bool, UsesGravity, true)
    FIELD(LayerMask, CollidesWith, 1)  // "Default": the ground

    RigidBody();
    ~RigidBody() override;

    void SetKinematic(bool isKinematic);
    void SetUsesGravity(bool usesGravity);
    glm::vec3 Velocity() const;
    void SetVelocity(glm::vec3 velocity);
    void SetAngularVelocity(glm::vec3 radiansPerSecond);
    void Push(glm::vec3 force);  // for a sixtieth of a second

    void Enabled() override;
    void Disabled() override;

private:
    friend class PhysicsWorld;
    class Follower;

    Handle<RigidBody> Carrier() const;  // the body of which this one is a point
    void Start();
    void End();
    void ApplyGravity();
    void TakeMovedPose();

    std::unique_ptr<btCollisionShape> shape_;
    std::unique_ptr<Follower> follower_;  // takes the object along
    std::unique_ptr<btRigidBody> body_;
    std::uint32_t version_ = 0;  // of the pose that physics gave the object
    glm::vec3 middle_{0};        // of the shape, from the object
};

}  // namespace kestrova
