#pragma once

#include "foundation/game/player_reward.h"

namespace kestrova {

/// The reward for the opening battle, which is fought before the player has an account. He gets it with his
/// registration.
inline PlayerReward OpeningReward() { return {.Money = {.Real = 10, .Virtual = 2'000}, .SkillPoints = 2}; }

}  // namespace kestrova
