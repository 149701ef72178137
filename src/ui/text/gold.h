#pragma once

#include <string>

namespace kestrova::ui {

/// Adds the multiplier of the player's gold to the amount, in its own colour: "1,200 x2". Without a multiplier, it
/// returns only the amount.
std::string WithGoldMultiplier(const std::string& amount);

}  // namespace kestrova::ui
