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

void RigidBody::Enabled() { Start(); }
void RigidBody::Disabled() { End(); }

Handle<RigidBody> RigidBody::BodyAbove() const {
    if (Object().Get<Collider>() || !Object().Parent()) return {};
    return Object().Parent()->GetAbove<RigidBody>();
}

void RigidBody::Start() {
    if (IsKinematic || BodyAbove()) return;
    constexpr float withoutCollider = 0.1f;
    const auto collider = Object().Get<Collider>();
    middle_ = collider ? collider->Middle() : glm::vec3(0);
    shape_ = collider ? collider->MakeShape(Object().World().Scale)
                      : std::make_unique<btSphereShape>(withoutCollider);
    btVector3 inertia;
    shape_->calculateLocalInertia(Mass, inertia);
    follower_ = std::make_unique<Follower>(*this);
    btRigidBody::btRigidBodyConstructionInfo how(Mass, follower_.get(), shape_.get(), inertia);
    how.m_restitution = 0.4f;
    how.m_friction = 0.8f;
    how.m_angularDamping = 0.1f;
    body_ = std::make_unique<btRigidBody>(how);
    body_->setUserPointer(this);
    body_->setActivationState(DISABLE_DEACTIVATION);
    version_ = Object().WorldVersion();
    PhysicsWorld::Get().Add(*this);
    ApplyGravity();
}

void RigidBody::End() {
    if (!body_) return;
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

void RigidBody::SetKinematic(bool isKinematic) {
    if (std::exchange(IsKinematic, isKinematic) == isKinematic || !IsRunning()) return;
    if (isKinematic) End();
    else Start();
}

void RigidBody::ApplyGravity() {
    body_->setGravity(UsesGravity ? ToBullet(Physics::Gravity) : btVector3(0, 0, 0));
}

void RigidBody::SetUsesGravity(bool usesGravity) {
    UsesGravity = usesGravity;
    if (body_) ApplyGravity();
    else if (const auto carrier = BodyAbove()) carrier->SetUsesGravity(usesGravity);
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

void RigidBody::Push(glm::vec3 force) {
    const btVector3 impulse = ToBullet(force / 60.f);
    const auto carrier = body_ ? Handle<RigidBody>(this) : BodyAbove();
    if (!carrier || !carrier->body_) return;
    const glm::vec3 middle = carrier->Object().World().TransformPoint(carrier->middle_);
    const glm::vec3 arm = carrier.Get() == this ? glm::vec3(0) : Object().World().Position - middle;
    carrier->body_->applyImpulse(impulse, ToBullet(arm));
}

}  // namespace kestrova
