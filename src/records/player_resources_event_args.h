#pragma once

#include "foundation/money.h"

namespace kestrova::model {

/// What the player owns after an operation, as the server counts it.
struct PlayerResourcesEventArgs {
    kestrova::Money Money;
    int SkillPoints = 0;
    int SoldierExperience = 0;
};

}  // namespace kestrova::model
