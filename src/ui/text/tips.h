#pragma once

#include <string>

namespace kestrova::ui {

/// Chooses texts of one kind in turn, by indices from 0 to `count` - 1, so that none is repeated before all others were
/// shown. 0 if there are no texts. The preference `key` stores the turn for the next start of the game.
int GetNextTipIndex(int count, const std::string& key);

/// A tip for the loading screen: "Tip: Rest heals, but a medic heals faster." The same tip is returned, even after a
/// restart of the game, until it has been shown for long enough to be read.
std::string GetGameTip();
void AddGameTipTime(double seconds);  // adds the time for which the tip was shown

}  // namespace kestrova::ui
