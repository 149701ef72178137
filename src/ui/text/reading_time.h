#pragma once

#include <string_view>

namespace kestrova::ui {

/// Seconds that a player needs for a text that comes by itself: he looks there, then he reads.
double SecondsToRead(std::string_view text);

}  // namespace kestrova::ui
