#pragma once

#include "foundation/game/chest_quality.h"

#include <functional>
#include <optional>

namespace kestrova::ui {

/// True if the player can use the workbench, where chests are opened.
bool IsWorkbenchUnlocked();
/// Moves the camera to the workbench, where the player opens his chests. `chestToOpen`: opens this chest at once.
/// `takeBack` is called when he has no more chests; default: GoToRoom.
void ShowWorkbench(std::optional<ChestQuality> chestToOpen = {}, std::function<void()> takeBack = {});

}  // namespace kestrova::ui
