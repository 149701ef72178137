#pragma once

namespace kestrova::ui {

/// Opens the leaderboards: the best armies, and the position of the player's own.
void ShowLeaderboards();

}  // namespace kestrova::ui
