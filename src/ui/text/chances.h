#pragma once

#include <string>
#include <utility>
#include <vector>

namespace kestrova::ui {

/// Describes what a purchase may bring, such as "Common 66%, Uncommon 27%, Rare 6%, Epic 0.5%". Stores refuse games that
/// sell random contents without their chances.
std::string DescribeChances(const std::vector<std::pair<std::string, double>>& weights);

}  // namespace kestrova::ui
