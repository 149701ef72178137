#pragma once

#include "engine/core.h"

namespace kestrova {

/// Keeps its widget over a place of the scene, and hides it while that place is behind the camera.
class WorldMark : public Component {
    COMPONENT(WorldMark, Component)
    glm::vec3 Place{0};
    float Ceiling = std::numeric_limits<float>::max();  // in units: it goes no higher

    void LateFrame() override;
};

}  // namespace kestrova
