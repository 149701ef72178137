#pragma once

#include "engine/tween/tween.h"

namespace kestrova::ui {

/// Moves an object along a smooth path through all points, at constant speed.
struct LinearPathTween {
    /// `speed`: how many times per second `target` would pass the whole path. Does nothing if `target` is already
    /// moving along a path.
    static void Move(SceneObject& target, float speed, std::vector<glm::vec3> path,
                     std::function<void()> finished = {});
};

}  // namespace kestrova::ui
