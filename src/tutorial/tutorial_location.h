#pragma once

#include <string_view>
#include <vector>

namespace kestrova::tutorial {

/// Whether the player is there now: in a room, on a screen, before a battle. Nobody is anywhere while the game waits for
/// its server. A place that nobody knows counts as reached, with a warning, so that no lesson waits for ever.
bool IsAt(std::string_view location);

std::vector<std::string_view> AllLocations();

}  // namespace kestrova::tutorial
