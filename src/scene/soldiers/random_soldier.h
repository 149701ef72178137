#pragma once

#include "foundation/random.h"
#include "records/army_data.h"

namespace kestrova::scene {

/// Creates a random soldier. Cutscenes and taunts use him if a squad has too few soldiers.
model::AbstractSoldierData CreateRandomSoldier(Random& random);

}  // namespace kestrova::scene
