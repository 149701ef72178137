#pragma once

#include <string>

namespace kestrova::ui {

/// Chooses texts of one kind in turn, by indices from 0 to `count` - 1, so that no text is repeated before all others
/// were shown. The preference `key` stores the position in this order for the next start.
class TipsIndexer {
public:
    TipsIndexer(int count, std::string key) : count_(count), key_(std::move(key)) {}
    int GetNextTipIndex() const;  // 0 if there are no texts

private:
    int count_;
    std::string key_;
};

/// A tip for the loading screen: "Tip: Rest heals, but a medic heals faster." The same tip is returned, even after a
/// restart of the game, until it has been shown for long enough to be read.
std::string GetGameTip();
void AddGameTipTime(double seconds);  // adds the time for which the tip was shown

}  // namespace kestrova::ui
