#pragma once

#include "foundation/game/battle_location.h"

namespace kestrova {

ENUM_NAMES(TauntName, Campfire = 1, Rocket, Compactor, Bowling)

}  // namespace kestrova
