#pragma once

#include "engine/routine.h"

#include <functional>

namespace kestrova::missions {

/// Logs in again once it is so and nothing else holds the player: there are things of which only a login tells.
Routine HearOfNext(std::function<bool()> isDue);

}  // namespace kestrova::missions
