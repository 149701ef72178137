#pragma once

#include "engine/core.h"

#include <filesystem>

namespace kestrova::startup {

/// Android keeps most of the game's data in a file beside the program. None: it is not there.
std::optional<std::filesystem::path> GetMainOBBPath();

/// Ends when that file can be read; asks the player for the permission where it is missing. Without the file the game
/// closes. Elsewhere there is nothing to wait for.
Routine WaitForExpansionFile();

}  // namespace kestrova::startup
