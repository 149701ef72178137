#pragma once

#include "model/player/player.h"

namespace kestrova::startup {

/// Continues the player's pending battle. Returns false if there is no such battle, or it can't be continued.
bool ResumePendingBattle(model::Player& player);

/// Like ResumePendingBattle, but for a player who is already in his base. Shows the loading screen until the server has
/// computed a raid. If a login drops the request, hides the loading screen again, as long as `lost` exists.
void EnterPendingBattle(model::Player& player, Connection& lost);

}  // namespace kestrova::startup
