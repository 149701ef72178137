#pragma once

#include "missions/briefing/briefing.h"

namespace kestrova::missions {

/// How the enemies compare with the player's squad.
struct Difficulty {
    std::string Text{};  // empty: there is nothing to fear
    const char* Color = "amber";
};
Difficulty GetDifficulty(const model::Army& army, const Briefing& briefing);

}  // namespace kestrova::missions
