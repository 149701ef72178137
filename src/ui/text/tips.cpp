#include "ui/text/tips.h"

#include "foundation/collections.h"
#include "platform/platform.h"
#include "ui/text/loc.h"
#include "ui/text/reading_time.h"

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

constexpr const char *group = "LoadingScreen", *currentTip = "GameTip", *readFor = "GameTipMilliseconds";

static std::string KeyOfTip(int index) { return Format("Tip{0}", index); }

static void TakeNextTip(platform::Preferences& kept) {
    static TipsIndexer indexer(Loc::GetIndexedKeysCount(group, "Tip{0}"));
    kept.SetInt(currentTip, indexer.GetNextTipIndex());
    kept.SetInt(readFor, 0);
}

std::string GetGameTip() {
    platform::Preferences& kept = *Platform::Get().Preferences;
    if (!Loc::IsKeyExists(group, KeyOfTip(kept.GetInt(currentTip, -1)))) TakeNextTip(kept);
    const std::string tip = Loc::GetTranslation(group, KeyOfTip(kept.GetInt(currentTip)));
    return Loc::GetFormattedTranslation(group, "Tip: {0}", tip);
}

void CountGameTip(double seconds) {
    platform::Preferences& kept = *Platform::Get().Preferences;
    const double passed = std::max(kept.GetInt(readFor), 0) + seconds * 1000;
    if (passed < SecondsToRead(GetGameTip()) * 1000) kept.SetInt(readFor, int(passed));
    else TakeNextTip(kept);
}

}  // namespace kestrova::ui
