#pragma once

#include "engine/engine.h"

#include <functional>

namespace kestrova {

/// Sets the layer of the object and of everything below it.
void SetLayerRecursively(SceneObject& object, int layer);
/// The topmost object above this one; none for a root object.
Handle<SceneObject> GetMostRootParent(const SceneObject& object);
/// Gives each object below `destination` the pose of the one with the same names above it in `source`. Both roots must
/// be called alike.
void CopyByNames(const SceneObject& source, SceneObject& destination);

/// Calls `step` once a frame with the share of the time that has passed, the last time with exactly 1.
Routine Interpolate(float time, std::function<void(float)> step, bool includeZero = false);

/// The segments cross each other; touching ones do not.
bool CheckIntersection(glm::vec2 a1, glm::vec2 a2, glm::vec2 b1, glm::vec2 b2);
/// No part of it is infinite or not a number.
bool IsValid(glm::vec3 vector);

}  // namespace kestrova
