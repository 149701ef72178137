#pragma once

#include "battle/field/battle_grid.h"

namespace kestrova::battle {

/// What the log tells when an entry begins to be shown: "Execute MOVE ACTION, target position - (3, 1); Actor - …".
std::string DescribeExecution(const BattleGrid& grid, const ActionLog& log);

}  // namespace kestrova::battle
