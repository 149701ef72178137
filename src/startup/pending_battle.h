#pragma once

#include "model/player/player.h"

namespace kestrova::startup {

/// Goes on with the battle that waits for the player. False: there is none, or no way into it.
bool ResumePendingBattle(model::Player& player);

/// The same for somebody who is elsewhere already. While a raid is being fought, the loading picture lies over that place:
/// until a login has lost the answer, as long as `lost` lives.
void LeadToPendingBattle(model::Player& player, Connection& lost);

}  // namespace kestrova::startup
