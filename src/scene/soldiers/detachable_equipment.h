#pragma once

#include "engine/core.h"

namespace kestrova::scene {

/// What was held or worn leaves its bearer, tumbles to the ground and is gone a while later. What smokes goes out there.
void Detach(SceneObject& equipment, glm::vec3 velocity, double seconds);

}  // namespace kestrova::scene
