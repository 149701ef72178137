#pragma once

#include "engine/core.h"

namespace kestrova::scene {

/// Detaches a weapon, a hat or a cigar from its soldier. It falls to the ground and is destroyed after `seconds`.
void Detach(SceneObject& equipment, glm::vec3 velocity, double seconds);

}  // namespace kestrova::scene
