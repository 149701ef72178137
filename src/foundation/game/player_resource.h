#pragma once

#include "foundation/enum.h"
#include "foundation/money.h"

namespace kestrova {

ENUM(ResourceType, Gold, Cash, SkillPoints, SoldierXP)

/// Everything that a player can spend, where a price may name several kinds.
struct PlayerResource {
    RECORD(PlayerResource)
    FIELD(kestrova::Money, Money)
    FIELD(int, SkillPoints)
    FIELD(int, SoldierXP)
};

}  // namespace kestrova
