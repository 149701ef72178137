#pragma once

#include "engine/tween/tween.h"

namespace kestrova::ui {

/// Something travels along a smooth path through all points, at a steady pace however far apart they are.
struct LinearPathTween {
    /// Speed: whole paths a second. Whoever is on his way already goes on as he does.
    static void Move(SceneObject& target, float speed, std::vector<glm::vec3> path,
                     std::function<void()> finished = {});
};

}  // namespace kestrova::ui
