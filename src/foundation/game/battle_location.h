#pragma once

#include "foundation/enum.h"
#include "foundation/json/record.h"

#include <vector>

namespace kestrova {

ENUM(BattleLocationName, NewYork = 1, Paris, London, Mexico, Tokyo, MultiwaveDesert, MultiwaveHelicarrier,
     MultiwaveJungle, MultiwaveHelicarrierChristmas, MultiwaveHelicarrierSpringFestival)

/// Where a battle takes place. The segments say which parts of its landscape stand behind it.
struct BattleLocationBack {
    RECORD(BattleLocationBack)
    FIELD(BattleLocationName, LocationName)
    FIELD(std::vector<int>, Segments)
};

/// What the winners show to the losers.
ENUM(TauntName, Campfire = 1, Rocket, Compactor, Bowling)

}  // namespace kestrova
