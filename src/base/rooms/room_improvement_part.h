#pragma once

#include "foundation/game/room.h"
#include "foundation/json/record.h"

namespace kestrova::base {

/// Identifies a piece of furniture that belongs to an improvement.
struct RoomImprovementPartIdentity {
    RECORD(RoomImprovementPartIdentity)
    FIELD(RoomImprovementName, Improvement)
    FIELD(int, PartId)

    friend bool operator==(const RoomImprovementPartIdentity&, const RoomImprovementPartIdentity&) = default;
};

}  // namespace kestrova::base
