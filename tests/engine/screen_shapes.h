#pragma once

#include "engine/core.h"

namespace kestrova {

/// What players hold, in pixels: a squarish screen, a long one, and last a usual one, with which the test goes on.
inline constexpr glm::vec2 ScreenShapes[] = {{1024, 768}, {1600, 720}, {1280, 720}};

}  // namespace kestrova
