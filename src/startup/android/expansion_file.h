#pragma once

#include "engine/core.h"

#include <filesystem>

namespace kestrova::startup {

/// Path of the expansion file (OBB), which has most of the game's data on Android. Empty if there is no such file.
std::optional<std::filesystem::path> GetMainOBBPath();

/// Waits until the expansion file can be read. Asks the player for the storage permission if it is missing, and closes
/// the game if there is no file. Ends at once on other platforms.
Routine WaitForExpansionFile();

}  // namespace kestrova::startup
