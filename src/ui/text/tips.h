#pragma once

#include "foundation/random.h"

#include <string>
#include <vector>

namespace kestrova::ui {

/// Numbers from 0 on in a shuffled order, which repeats.
class TipsIndexer {
public:
    explicit TipsIndexer(int count, Random random = {});
    int GetNextTipIndex();  // 0 when there are none

private:
    std::vector<int> tipsIndices_;
    std::size_t lastTipIndex_ = 0;
};

/// A piece of advice for whoever waits: "Tip: Rest heals, but a medic heals faster." Nobody waits long enough to read one.
/// So the same comes again, also when the game is started anew, until it has been there for as long as that takes.
std::string GetGameTip();
void CountGameTip(double seconds);  // for which it was there

}  // namespace kestrova::ui
