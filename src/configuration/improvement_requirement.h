#pragma once

#include "foundation/game/room.h"

#include <optional>

namespace kestrova::configuration {

/// The other improvement that an upgrade requires, with its level. Empty if there is no requirement.
struct ImprovementUpgadeRequirement {
    std::optional<RoomImprovementName> RequiredImprovement;
    int RequiredImprovementLevel = 0;
};

}  // namespace kestrova::configuration
