#pragma once

#include "foundation/random.h"
#include "records/army_data.h"

namespace kestrova::scene {

/// Somebody who fills a place in a staged scene for which a squad has nobody.
model::AbstractSoldierData MakeUpSoldier(Random& random);

}  // namespace kestrova::scene
