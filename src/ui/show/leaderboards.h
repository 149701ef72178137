#pragma once

namespace kestrova::ui {

/// The best armies, and where the player's own stands among them.
void ShowLeaderboards();

}  // namespace kestrova::ui
