#pragma once

#include "engine/core.h"

namespace kestrova {

/// Keeps its widget on the screen at a point of the 3D world, and hides it while the point is behind the camera.
class WorldMark : public Component {
    COMPONENT(WorldMark, Component)
    glm::vec3 Place{0};
    /// In units: the widget's highest position on the screen.
    float Ceiling = std::numeric_limits<float>::max();

    void LateFrame() override;
};

}  // namespace kestrova
