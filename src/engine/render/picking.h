#pragma once

#include "engine/render/camera.h"

namespace kestrova {

/// What the main camera sees at that pixel, as far as it has a collider; none: nothing. Only things of these layers
/// count.
Handle<SceneObject> PickObject(glm::vec2 screen, std::optional<LayerMask> layers = {});

/// The place in the world of `target` that covers the same pixel as `point` does for `source`.
glm::vec3 ProjectPointTo(const Camera& source, const Camera& target, glm::vec3 point);

}  // namespace kestrova
