#pragma once

#include "engine/routine.h"

#include <functional>

namespace kestrova::missions {

/// Waits until something new is due and nothing else holds the player, then logs in again: of some things only that tells.
Routine HearOfNext(std::function<bool()> isDue);

}  // namespace kestrova::missions
