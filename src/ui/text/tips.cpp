#include "ui/text/tips.h"

#include "foundation/collections.h"
#include "ui/text/loc.h"

#include <numeric>

namespace kestrova::ui {

TipsIndexer::TipsIndexer(int count, Random random) : tipsIndices_(std::size_t(count)) {
    std::iota(tipsIndices_.begin(), tipsIndices_.end(), 0);
    tipsIndices_ = Shuffle(std::move(tipsIndices_), random);
}

int TipsIndexer::GetNextTipIndex() {
    if (tipsIndices_.empty()) return 0;
    const int index = tipsIndices_[lastTipIndex_];
    lastTipIndex_ = (lastTipIndex_ + 1) % tipsIndices_.size();
    return index;
}

std::string GetRandomGameTip() {
    constexpr const char* group = "LoadingScreen";
    static TipsIndexer indexer(Loc::GetIndexedKeysCount(group, "Tip{0}"));
    const std::string tip = Loc::GetTranslation(group, Format("Tip{0}", indexer.GetNextTipIndex()));
    return Loc::GetFormattedTranslation(group, "Tip: {0}", tip);
}

}  // namespace kestrova::ui
