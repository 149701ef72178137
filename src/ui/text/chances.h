#pragma once

#include "foundation/game/soldier.h"

#include <map>
#include <string>

namespace kestrova::ui {

/// Describes which grade a bought card or recruit may have, such as "Common 66%, Uncommon 27%, Rare 6%, Epic 0.5%".
/// `hero`: the weight of a hero among the recruits. Stores refuse games that sell random contents without their chances.
std::string DescribeChances(const std::map<SoldierGrade, double>& weights, double hero = 0);

}  // namespace kestrova::ui
