#pragma once

#include "foundation/money.h"

namespace kestrova::model {

/// The player's balances on the server after an operation.
struct PlayerResourcesEventArgs {
    kestrova::Money Money;
    int SkillPoints = 0;
    int SoldierExperience = 0;
};

}  // namespace kestrova::model
