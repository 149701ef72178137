#pragma once

#include "engine/core.h"
#include "engine/layers.h"

class btCollisionShape;
class btRigidBody;

namespace kestrova {

/// Lets its object fall and bounce, with the shape of the object's collider, which must exist.
class RigidBody : public Component {
    COMPONENT(RigidBody, Component)
    FIELD(LayerMask, CollidesWith, 1)  // the layer of the ground

    RigidBody();
    ~RigidBody() override;

    glm::vec3 Velocity() const;
    void SetVelocity(glm::vec3 velocity);
    void SetAngularVelocity(glm::vec3 radiansPerSecond);

    void Enabled() override;
    void Disabled() override;

private:
    friend class PhysicsWorld;
    class Follower;

    void TakeMovedPose();

    std::unique_ptr<btCollisionShape> shape_;
    std::unique_ptr<Follower> follower_;  // moves the object with the body
    std::unique_ptr<btRigidBody> body_;
    std::uint32_t version_ = 0;  // WorldVersion after physics last moved the object
    glm::vec3 middle_{0};        // the shape's centre relative to the object
};

}  // namespace kestrova
