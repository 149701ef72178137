#pragma once

namespace kestrova {

/// Authored files may change while the game runs. Players do not change them.
#ifdef NDEBUG
inline constexpr bool IsDevelopmentBuild = false;
#else
inline constexpr bool IsDevelopmentBuild = true;
#endif

}  // namespace kestrova
