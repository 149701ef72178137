#pragma once

#include "missions/briefing/briefing.h"

namespace kestrova::missions {

/// Compares the strength of the enemies with the player's squad. A mission's level assumes that the player uses air
/// strikes and aid kits. An automatic battle doesn't use them, so there is a separate warning for it in the campaign.
struct Difficulty {
    std::string Text{};  // empty: no warning is needed
    const char* Color = "amber";
};
Difficulty GetDifficulty(const model::Army& army, const Briefing& briefing, bool isAutoBattle = false);

}  // namespace kestrova::missions
