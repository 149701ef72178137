#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

/// Gives the player six soldiers. The tutorial and the campaign's first stage are over.
void GiveArmy(Call& call);
/// Unlocks everything, and adds messages, chests and running timers of each kind, so that developers can look at any
/// screen.
void GiveEverything(Call& call);

}  // namespace kestrova::local_server
