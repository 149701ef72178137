#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "foundation/game/room.h"

namespace kestrova::base {

/// One piece of furniture that comes with an improvement, and goes with a later level of it.
struct RoomImprovementPartIdentity {
    RECORD(RoomImprovementPartIdentity)
    FIELD(RoomImprovementName, Improvement)
    FIELD(int, PartId)

    friend bool operator==(const RoomImprovementPartIdentity&, const RoomImprovementPartIdentity&) = default;
};

}  // namespace kestrova::base
