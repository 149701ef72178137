#pragma once

#include "missions/briefing/briefing.h"

namespace kestrova::missions {

/// How the enemies compare with the player's squad. The server's word for a mission counts on air strikes and aid kits,
/// which an automatic battle does not use: in the campaign that decides many a fight.
struct Difficulty {
    std::string Text{};  // empty: there is nothing to fear
    const char* Color = "amber";
};
Difficulty GetDifficulty(const model::Army& army, const Briefing& briefing, bool isAutoBattle = false);

}  // namespace kestrova::missions
