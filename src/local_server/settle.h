#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

/// Applies what has happened since the player's last request: ended healings and trainings, new recruits, new missions
/// and so on. Runs before every request of a player. So the client never gets a timer that has ended, except one that
/// an ad has just shortened.
void Settle(Call& call);

}  // namespace kestrova::local_server
