#pragma once

namespace kestrova {

/// Whether the game watches the files in assets/ and reloads those that change. False in release builds.
#ifdef NDEBUG
inline constexpr bool IsDevelopmentBuild = false;
#else
inline constexpr bool IsDevelopmentBuild = true;
#endif

}  // namespace kestrova
