#pragma once

#include "foundation/game/player_reward.h"

namespace kestrova {

/// Won in the game's opening, before any server knows the player. He finds it when he registers.
inline PlayerReward OpeningReward() { return {.Money = {.Real = 10, .Virtual = 2'000}, .SkillPoints = 2}; }

}  // namespace kestrova
