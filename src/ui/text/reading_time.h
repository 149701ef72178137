#pragma once

#include <string_view>

namespace kestrova::ui {

/// Seconds that a player needs to notice and read a text.
double SecondsToRead(std::string_view text);

}  // namespace kestrova::ui
