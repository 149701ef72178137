#pragma once

#include "foundation/enum.h"
#include "foundation/json/record.h"

#include <vector>

namespace kestrova {

ENUM(BattleLocationName, NewYork = 1, Paris, London, Mexico, Tokyo, MultiwaveDesert, MultiwaveHelicarrier,
     MultiwaveJungle, MultiwaveHelicarrierChristmas, MultiwaveHelicarrierSpringFestival)

/// The scene of a battle. Segments are the numbers of the landscape parts to show.
struct BattleLocationBack {
    RECORD(BattleLocationBack)
    FIELD(BattleLocationName, LocationName)
    FIELD(std::vector<int>, Segments)
};

/// The scenes in which winners mock the losers. The names are in taunt_names.h.
enum class TauntName : std::int32_t;
const EnumTable& TableOf(TauntName);

}  // namespace kestrova
