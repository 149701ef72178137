#pragma once

#include "foundation/game/chest_quality.h"

#include <optional>

namespace kestrova::ui {

/// Whether the player has met chests yet.
bool IsWorkbenchUnlocked();
/// Takes the player to the workbench, where he opens his chests. With a chest that he owns it is opened at once.
void ShowWorkbench(std::optional<ChestQuality> chestToOpen = {});

}  // namespace kestrova::ui
