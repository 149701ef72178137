#pragma once

#include "model/player/player.h"

namespace kestrova::startup {

/// Goes on with the battle that waits for the player. A type that nobody fights here is an ArgumentError.
void ResumePendingBattle(model::Player& player);

}  // namespace kestrova::startup
