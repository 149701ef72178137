#pragma once

#include "foundation/enum.h"
#include "foundation/money.h"

namespace kestrova {

ENUM(ResourceType, Gold, Cash, SkillPoints, SoldierXP)

/// An amount of all resources that the player can spend, for prices in several resources.
struct PlayerResource {
    RECORD(PlayerResource)
    FIELD(kestrova::Money, Money)
    FIELD(int, SkillPoints)
    FIELD(int, SoldierXP)
};

}  // namespace kestrova
