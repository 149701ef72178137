#pragma once

#include "battle/soldiers/battle_soldier_view.h"

namespace kestrova::battle {

/// Shows how the soldier rides to the place on a motorbike, which appears below him and vanishes at the end.
Routine RideMotorbike(Handle<BattleSoldierView> soldier, glm::vec3 destination);

}  // namespace kestrova::battle
