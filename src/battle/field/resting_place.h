#pragma once

#include "battle/field/battle_grid.h"

namespace kestrova::battle {

/// Where somebody can lie who would fall backwards from there: as near as he finds room between the others, and where
/// it is seen.
Transform FindRoom(const BattleGrid& grid, const BattleSoldierView& falling, const Transform& from);

/// Pushes whoever lies on the place aside. For somebody who is about to stand there.
void ClearPlace(const BattleGrid& grid, glm::vec3 place);

}  // namespace kestrova::battle
