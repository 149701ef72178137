#pragma once

#include "foundation/game/chest_quality.h"

#include <functional>
#include <optional>

namespace kestrova::ui {

/// Whether the player has met chests yet.
bool IsWorkbenchUnlocked();
/// Takes the player to the workbench, where he opens his chests. With a chest that he owns it is opened at once.
/// Once he has no more he is taken back, unless told otherwise to the headquarters.
void ShowWorkbench(std::optional<ChestQuality> chestToOpen = {}, std::function<void()> takeBack = {});

}  // namespace kestrova::ui
