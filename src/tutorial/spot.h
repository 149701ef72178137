#pragma once

#include "engine/core.h"

namespace kestrova::tutorial {

/// Where the player sees a thing, in units of the interface.
struct Spot {
    glm::vec2 Center{0};
    glm::vec2 HalfSize{0};

    bool Touches(const Spot& other) const {
        return glm::all(glm::lessThan(glm::abs(Center - other.Center), HalfSize + other.HalfSize));
    }

    /// Of widgets their touch area; of things in the world what the main camera sees of their collider.
    static Spot Of(const SceneObject& target);
    /// So far above a place of the world, in its own units.
    static glm::vec2 Above(const SceneObject& target, float height);
};

/// Places are shares of the screen: 0 to 1 from the lower left corner.
glm::vec2 ShareOfScreen(glm::vec2 units);

}  // namespace kestrova::tutorial
