#pragma once

#include "engine/core.h"

namespace kestrova {

/// Screen sizes in pixels: 4:3, a long phone, and 16:9. The last one stays set for the rest of the test.
inline constexpr glm::vec2 ScreenShapes[] = {{1024, 768}, {1600, 720}, {1280, 720}};

}  // namespace kestrova
