#pragma once

#include "engine/engine.h"

#include <functional>

namespace kestrova {

/// Sets the layer of the object and of all its children, at any depth.
void SetLayerRecursively(SceneObject& object, int layer);
/// The root object to which `object` belongs; null if `object` is a root object itself.
Handle<SceneObject> GetMostRootParent(const SceneObject& object);
/// Copies the world position and rotation of each object in `source` to the object with the same path in `destination`.
/// Both roots must have the same name.
void CopyByNames(const SceneObject& source, SceneObject& destination);

/// Calls `step` once a frame with the elapsed part of `time`, a number from 0 to 1. The last call gets exactly 1.
Routine Interpolate(float time, std::function<void(float)> step, bool includeZero = false);

/// Whether the line segment from a1 to a2 crosses the segment from b1 to b2. Segments that only touch don't cross.
bool CheckIntersection(glm::vec2 a1, glm::vec2 a2, glm::vec2 b1, glm::vec2 b2);
/// False if a coordinate is infinite or not a number.
bool IsValid(glm::vec3 vector);

}  // namespace kestrova
