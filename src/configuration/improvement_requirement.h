#pragma once

#include "foundation/game/room.h"

#include <optional>

namespace kestrova::configuration {

/// What must be built before an improvement can rise. None: nothing.
struct ImprovementUpgadeRequirement {
    std::optional<RoomImprovementName> RequiredImprovement;
    int RequiredImprovementLevel = 0;
};

}  // namespace kestrova::configuration
