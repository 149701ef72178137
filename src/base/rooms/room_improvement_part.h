#pragma once

#include "foundation/game/room.h"
#include "foundation/json/record.h"

namespace kestrova::base {

/// One piece of furniture that an improvement brings.
struct RoomImprovementPartIdentity {
    RECORD(RoomImprovementPartIdentity)
    FIELD(RoomImprovementName, Improvement)
    FIELD(int, PartId)

    friend bool operator==(const RoomImprovementPartIdentity&, const RoomImprovementPartIdentity&) = default;
};

}  // namespace kestrova::base
