#include "engine/transform.h"

#include <cmath>

namespace kestrova {

glm::quat FromEuler(glm::vec3 degrees) {
    const glm::vec3 half = glm::radians(degrees) * 0.5f;
    const glm::quat nod{std::cos(half.x), std::sin(half.x), 0, 0};
    const glm::quat turn{std::cos(half.y), 0, std::sin(half.y), 0};
    const glm::quat lean{std::cos(half.z), 0, 0, std::sin(half.z)};
    return turn * nod * lean;
}

glm::vec3 ToEuler(glm::quat rotation) {
    const glm::mat3 axes = glm::mat3_cast(rotation);  // the rotated x, y and z axes
    const float level = std::hypot(axes[2].x, axes[2].z);
    glm::vec3 angle{std::atan2(-axes[2].y, level), 0, 0};
    if (level > 1e-4f) {
        angle.y = std::atan2(axes[2].x, axes[2].z);
        angle.z = std::atan2(axes[0].y, axes[1].y);
    } else {  // looks straight up or down (gimbal lock), so the angle about z stays 0
        angle.y = std::atan2(-axes[0].z, axes[0].x);
    }
    return glm::mod(glm::degrees(angle) + 360.f, 360.f);
}

glm::quat LookAlong(glm::vec3 direction, glm::vec3 up) {
    if (glm::dot(direction, direction) == 0) return {1, 0, 0, 0};
    const glm::vec3 ahead = glm::normalize(direction);
    if (std::abs(glm::dot(ahead, up)) > 0.99999f)
        up = std::abs(up.z) > 0.9f ? glm::vec3(0, 1, 0) : glm::vec3(0, 0, 1);
    return glm::quatLookAtLH(ahead, up);
}

}  // namespace kestrova
