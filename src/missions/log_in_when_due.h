#pragma once

#include "engine/routine.h"

#include <functional>

namespace kestrova::missions {

/// Waits until `isDue` returns true and the player is idle, then logs in again: the new profile has new leagues and VIP
/// stages.
Routine LogInWhenDue(std::function<bool()> isDue);

}  // namespace kestrova::missions
