#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

namespace kestrova {

/// A pose. Position, rotation and scale are combined separately, so objects in a hierarchy are never sheared.
struct Transform {
    glm::vec3 Position{0};
    glm::quat Rotation{1, 0, 0, 0};
    glm::vec3 Scale{1};

    /// Converts `child`, a pose relative to this one, to the space of this pose's parent.
    Transform operator*(const Transform& child) const {
        return {TransformPoint(child.Position), Rotation * child.Rotation, Scale * child.Scale};
    }
    /// The inverse of operator*: a * a.Relative(b) is b. A scale of 0 counts as 1.
    Transform Relative(const Transform& other) const {
        const glm::quat back = glm::conjugate(Rotation);
        const glm::vec3 scale = glm::mix(Scale, glm::vec3(1), glm::equal(Scale, glm::vec3(0)));
        return {(back * (other.Position - Position)) / scale, back * other.Rotation, other.Scale / scale};
    }
    glm::vec3 TransformPoint(glm::vec3 local) const { return Position + Rotation * (Scale * local); }

    glm::vec3 Right() const { return Rotation * glm::vec3(1, 0, 0); }
    glm::vec3 Up() const { return Rotation * glm::vec3(0, 1, 0); }
    glm::vec3 Forward() const { return Rotation * glm::vec3(0, 0, 1); }
};

/// Converts Euler angles in degrees. The rotation about z is applied first, then x, then y. ToEuler returns angles from
/// 0 to 360.
glm::quat FromEuler(glm::vec3 degrees);
glm::vec3 ToEuler(glm::quat rotation);
/// The rotation that looks in `direction`. A zero vector gives no rotation.
glm::quat LookAlong(glm::vec3 direction, glm::vec3 up = {0, 1, 0});

}  // namespace kestrova
