#pragma once

#include "engine/render/camera.h"

namespace kestrova::scene {

/// Behind: it is also met through what stands before it.
enum class Overlay { Front, Behind };

/// Where a pixel of this camera touches the collider; none: something else is nearer, or it is not there.
std::optional<RayHit> InteractWith(const Camera& camera, const Collider& collider, glm::vec2 pixels,
                                   Overlay overlay);

/// Widgets lie there.
bool IsWidgetAt(glm::vec2 pixels);

}  // namespace kestrova::scene
