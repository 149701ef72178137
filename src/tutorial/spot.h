#pragma once

#include "engine/core.h"

namespace kestrova::tutorial {

/// Center and size of an object on the screen, in interface units.
struct Spot {
    glm::vec2 Center{0};
    glm::vec2 HalfSize{0};

    bool Touches(const Spot& other) const {
        return glm::all(glm::lessThan(glm::abs(Center - other.Center), HalfSize + other.HalfSize));
    }

    /// For a widget, its hitbox; for an object in the world, its collider as the main camera sees it.
    static Spot Of(const SceneObject& target);
    /// Screen position of the point that is `height` world units above an object in the world.
    static glm::vec2 Above(const SceneObject& target, float height);
};

/// Converts a position from interface units to a share of the screen: (0, 0) is the lower left corner, (1, 1) the upper
/// right one.
glm::vec2 ShareOfScreen(glm::vec2 units);

}  // namespace kestrova::tutorial
