#pragma once

#include <string>

namespace kestrova::ui {

/// "1,200 x2": the amount, and in its colour what the player's gold is multiplied by. Without that only the amount.
std::string WithGoldMultiplier(const std::string& amount);

}  // namespace kestrova::ui
