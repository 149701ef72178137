#pragma once

#include "battle/field/battle_grid.h"

namespace kestrova::battle {

/// Where somebody can lie who would fall backwards from there: as near as he finds room between the others, and where
/// it is seen.
Transform FindRoom(const BattleGrid& grid, const BattleSoldierView& falling, const Transform& from);

/// As little as somebody who is thrown there must turn for his head to lie in the picture. He gets up again, so his feet
/// keep their place.
glm::quat FindTurn(const BattleSoldierView& thrown, const Transform& lands);

bool IsSomebodyLyingAt(const BattleGrid& grid, glm::vec3 place);

/// The cheapest of these places to stand on, of which the first one is wanted most: not in those who lie there, nor
/// close to others.
glm::vec3 FindFooting(const BattleGrid& grid, const BattleSoldierView& standing,
                      const std::vector<glm::vec3>& places);

}  // namespace kestrova::battle
