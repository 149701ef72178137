#pragma once

#include "battle/soldiers/battle_soldier_view.h"

namespace kestrova::battle {

/// A motorbike appears below the soldier, takes him to that place and is gone again.
Routine RideMotorbike(Handle<BattleSoldierView> soldier, glm::vec3 destination);

}  // namespace kestrova::battle
