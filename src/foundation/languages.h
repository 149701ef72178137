#pragma once

#include <array>

namespace kestrova {

/// The game's languages, in the order in which the settings list them.
inline constexpr std::array<const char*, 7> Languages{"en", "ru", "de", "it", "es", "fr", "pt"};

}  // namespace kestrova
