#pragma once

#include "model/player/player.h"

namespace kestrova::startup {

/// Goes on with the battle that waits for the player. False: there is none, or no way into it.
bool ResumePendingBattle(model::Player& player);

}  // namespace kestrova::startup
