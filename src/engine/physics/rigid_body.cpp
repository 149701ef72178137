#include "engine/physics/rigid_body.h"

#include "engine/physics/physics_world.h"
#include "engine/templates/register_component.h"

namespace kestrova {

REGISTER_COMPONENT(RigidBody)

/// Copies poses from Bullet to the object. Between two steps of the simulation Bullet gives an interpolated pose.
class RigidBody::Follower : public btMotionState {
public:
    explicit Follower(RigidBody& body) : body_(body) {}

    void getWorldTransform(btTransform& pose) const override {
        const Transform& at = body_.Object().World();
        pose = ToBullet(Transform{at.TransformPoint(body_.middle_), at.Rotation});
    }
    void setWorldTransform(const btTransform& pose) override {
        SceneObject& object = body_.Object();
        const btQuaternion turn = pose.getRotation();
        Transform at{{}, glm::quat(turn.w(), turn.x(), turn.y(), turn.z()), object.World().Scale};
        at.Position = FromBullet(pose.getOrigin()) - at.Rotation * (at.Scale * body_.middle_);
        object.SetWorld(at);
        body_.version_ = object.WorldVersion();
    }

private:
    RigidBody& body_;
};

RigidBody::RigidBody() = default;
RigidBody::~RigidBody() = default;

void RigidBody::Enabled() {
    constexpr float mass = 1;
    const auto collider = Object().Get<Collider>();
    middle_ = collider->Middle();
    shape_ = collider->MakeShape(Object().World().Scale);
    btVector3 inertia;
    shape_->calculateLocalInertia(mass, inertia);
    follower_ = std::make_unique<Follower>(*this);
    btRigidBody::btRigidBodyConstructionInfo how(mass, follower_.get(), shape_.get(), inertia);
    how.m_restitution = 0.4f;
    how.m_friction = 0.8f;
    how.m_angularDamping = 0.1f;
    body_ = std::make_unique<btRigidBody>(how);
    body_->setUserPointer(this);
    body_->setActivationState(DISABLE_DEACTIVATION);
    version_ = Object().WorldVersion();
    PhysicsWorld::Get().Add(*this);
}

void RigidBody::Disabled() {
    PhysicsWorld::Get().Remove(*this);
    body_.reset();
}

/// If code has moved the object, the body continues from the new pose.
void RigidBody::TakeMovedPose() {
    if (Object().WorldVersion() == version_) return;
    version_ = Object().WorldVersion();
    btTransform pose;
    follower_->getWorldTransform(pose);
    body_->setCenterOfMassTransform(pose);
    body_->setInterpolationWorldTransform(pose);
}

glm::vec3 RigidBody::Velocity() const {
    return body_ ? FromBullet(body_->getLinearVelocity()) : glm::vec3(0);
}

void RigidBody::SetVelocity(glm::vec3 velocity) {
    if (body_) body_->setLinearVelocity(ToBullet(velocity));
}

void RigidBody::SetAngularVelocity(glm::vec3 radiansPerSecond) {
    if (body_) body_->setAngularVelocity(ToBullet(radiansPerSecond));
}

}  // namespace kestrova
