#pragma once

#include "foundation/game/room.h"

#include <optional>

namespace kestrova::configuration {

/// An upgrade may require that another improvement has reached a certain level. RequiredImprovement is empty if there
/// is no requirement.
struct ImprovementUpgadeRequirement {
    std::optional<RoomImprovementName> RequiredImprovement;
    int RequiredImprovementLevel = 0;
};

}  // namespace kestrova::configuration
