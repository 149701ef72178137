#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

/// Six soldiers; the lessons are over, and the first stage, too.
void GiveArmy(Call& call);
/// Everything is unlocked, and there is one message, chest and running timer of each kind: for looking at any screen.
void GiveEverything(Call& call);

}  // namespace kestrova::local_server
