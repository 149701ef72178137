#pragma once

#include "engine/render/camera.h"

namespace kestrova {

/// The object with a collider that the main camera sees at this pixel, or null. `layers` limits the search to some
/// layers.
Handle<SceneObject> PickObject(glm::vec2 screen, std::optional<LayerMask> layers = {});

/// Converts a world point that `source` shows to the world point that `target` shows at the same pixel.
glm::vec3 ProjectPointTo(const Camera& source, const Camera& target, glm::vec3 point);

}  // namespace kestrova
