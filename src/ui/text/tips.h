#pragma once

#include <string>

namespace kestrova::ui {

/// Numbers the texts of a kind in turn, from 0 to `count` - 1: none comes again before all others, also when the game is
/// started anew. The device keeps the turn under `key`.
class TipsIndexer {
public:
    TipsIndexer(int count, std::string key) : count_(count), key_(std::move(key)) {}
    int GetNextTipIndex() const;  // 0 when there are none

private:
    int count_;
    std::string key_;
};

/// A piece of advice for whoever waits: "Tip: Rest heals, but a medic heals faster." Nobody waits long enough to read one.
/// So the same comes again, also when the game is started anew, until it has been there for as long as that takes.
std::string GetGameTip();
void CountGameTip(double seconds);  // for which it was there

}  // namespace kestrova::ui
