#pragma once

#include "foundation/random.h"

#include <string>
#include <vector>

namespace kestrova::ui {

/// Returns the numbers from 0 to count - 1 in random order, and then repeats them in this order.
class TipsIndexer {
public:
    explicit TipsIndexer(int count, Random random = {});
    int GetNextTipIndex();  // 0 when there are none

private:
    std::vector<int> tipsIndices_;
    std::size_t lastTipIndex_ = 0;
};

/// A tip for the loading screen: "Tip: Rest heals, but a medic heals faster." The same tip is returned, even after a
/// restart of the game, until it has been shown for long enough to be read.
std::string GetGameTip();
void CountGameTip(double seconds);  // adds the time for which the tip was shown

}  // namespace kestrova::ui
