#include "engine/physics/collider.h"

#include "engine/physics/physics_world.h"
#include "engine/templates/register_component.h"

namespace kestrova {

REGISTER_COMPONENT(Collider)
REGISTER_COMPONENT(BoxCollider)

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::Enabled() { PhysicsWorld::Get().Add(*this); }
void Collider::Disabled() { PhysicsWorld::Get().Remove(*this); }

void Collider::Reshape() {
    if (!solid_) return;
    PhysicsWorld::Get().Remove(*this);
    PhysicsWorld::Get().Add(*this);
}

Transform Collider::Pose() const {
    const Transform& at = Object().World();
    return {at.TransformPoint(Middle()), at.Rotation, at.Scale};
}

Bounds BoxCollider::WorldBounds() const {
    const Transform at = Pose();
    const glm::mat3 axes = glm::mat3_cast(at.Rotation);
    const glm::vec3 half = glm::abs(Size * at.Scale) * 0.5f;
    const glm::vec3 reach =
        glm::abs(axes[0]) * half.x + glm::abs(axes[1]) * half.y + glm::abs(axes[2]) * half.z;
    return {at.Position - reach, at.Position + reach};
}

std::unique_ptr<btCollisionShape> BoxCollider::MakeShape(glm::vec3 scale) const {
    return std::make_unique<btBoxShape>(ToBullet(glm::abs(Size * scale) * 0.5f));
}

std::optional<Collider::Intersection> BoxCollider::Intersect(const Ray& ray) const {
    const Transform at = Pose();
    const glm::quat back = glm::conjugate(at.Rotation);
    const glm::vec3 from = back * (ray.Origin - at.Position), along = back * ray.Direction;
    const glm::vec3 half = glm::abs(Size * at.Scale) * 0.5f;
    // The ray is inside the box while it is between all three pairs of opposite faces.
    float enter = -1, leave = std::numeric_limits<float>::max();
    int side = 0;
    for (int i = 0; i < 3; ++i) {
        if (along[i] == 0) {
            if (std::abs(from[i]) > half[i]) return std::nullopt;
            continue;
        }
        const float sign = along[i] > 0 ? 1.f : -1.f;
        const float in = (-sign * half[i] - from[i]) / along[i], out = (sign * half[i] - from[i]) / along[i];
        if (in > enter) {
            enter = in;
            side = i;
        }
        leave = std::min(leave, out);
    }
    if (enter < 0 || enter > leave) return std::nullopt;
    glm::vec3 normal(0);
    normal[side] = along[side] > 0 ? -1.f : 1.f;
    return Intersection{enter, at.Rotation * normal};
}

}  // namespace kestrova
