#pragma once

namespace kestrova {

/// Whether the game watches its authored files and reloads changed ones. Off in release builds.
#ifdef NDEBUG
inline constexpr bool IsDevelopmentBuild = false;
#else
inline constexpr bool IsDevelopmentBuild = true;
#endif

}  // namespace kestrova
