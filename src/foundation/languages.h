#pragma once

#include <array>

namespace kestrova {

/// In which the game speaks, in the order in which the player chooses among them.
inline constexpr std::array<const char*, 7> Languages{"en", "ru", "de", "it", "es", "fr", "pt"};

}  // namespace kestrova
