#pragma once

#include "battle/field/battle_grid.h"

namespace kestrova::battle {

/// Finds a place where a soldier who falls backwards at `from` can lie: near, visible, and not on other soldiers.
Transform FindRestingPlace(const BattleGrid& grid, const BattleSoldierView& falling, const Transform& from);

/// The rotation with which a thrown soldier lands so that the screen shows his head; as close to `lands` as possible.
/// His feet keep their place, because he gets up again.
glm::quat FindLandingRotation(const BattleSoldierView& thrown, const Transform& lands);

bool IsFallenSoldierAt(const BattleGrid& grid, glm::vec3 place);

/// Whether the soldier stands exactly in front of or behind another one, seen by the camera.
bool IsInLineWithOthers(const BattleGrid& grid, const BattleSoldierView& standing);

enum class Stay { Brief, Long };  // Brief: as for a blow

/// Chooses the best of `places` for a soldier to stand: not on a fallen soldier, not close to others, and near the
/// first of `places`. If he stays long, also not exactly in front of or behind others.
glm::vec3 FindStandingPlace(const BattleGrid& grid, const BattleSoldierView& standing,
                            const std::vector<glm::vec3>& places, Stay stay);

/// A place for a short stay at `distance` from `middle` in the direction `side`, or rotated around `middle` if another
/// soldier is in the way.
glm::vec3 FindPlaceBeside(const BattleGrid& grid, const BattleSoldierView& standing, glm::vec3 middle,
                          glm::vec3 side, float distance);

}  // namespace kestrova::battle
