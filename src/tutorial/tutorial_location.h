#pragma once

#include <string_view>
#include <vector>

namespace kestrova::tutorial {

/// True if the player is at this location of the tutorial: a room, a screen, a stage of a battle. Always false while
/// the game waits for its server and blocks input. Logs a warning and returns true for an unknown location, so that no
/// lesson waits forever.
bool IsAt(std::string_view location);

std::vector<std::string_view> AllLocations();

}  // namespace kestrova::tutorial
