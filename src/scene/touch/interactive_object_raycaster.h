#pragma once

#include "engine/render/camera.h"

namespace kestrova::scene {

/// Behind: the collider is also hit if other objects are in front of it.
enum class Overlay { Front, Behind };

/// Where the ray through this pixel hits the collider. Empty if it doesn't, if another object is in front of it, or if
/// the tutorial has locked it.
std::optional<RayHit> FindHitOn(const Camera& camera, const Collider& collider, glm::vec2 pixels,
                                Overlay overlay);

/// Whether a widget covers this pixel.
bool IsWidgetAt(glm::vec2 pixels);

}  // namespace kestrova::scene
