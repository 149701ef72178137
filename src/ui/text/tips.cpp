#include "ui/text/tips.h"

#include "foundation/shuffled_numbers.h"
#include "platform/platform.h"
#include "ui/text/loc.h"
#include "ui/text/reading_time.h"

namespace kestrova::ui {

int GetNextTipIndex(int count, const std::string& key) {
    if (count <= 0) return 0;
    platform::Preferences& kept = *Platform::Get().Preferences;
    const auto turn = std::uint32_t(kept.GetInt(key)) % std::uint32_t(count);
    kept.SetInt(key, int(turn + 1));
    return ShuffledNumberAt(turn, count);
}

constexpr const char *group = "LoadingScreen", *currentTip = "GameTip", *readFor = "GameTipMilliseconds";

static std::string KeyOfTip(int index) { return Format("Tip{0}", index); }

static void TakeNextTip(platform::Preferences& kept) {
    kept.SetInt(currentTip, GetNextTipIndex(Loc::GetIndexedKeysCount(group, "Tip{0}"), "GameTipTurn"));
    kept.SetInt(readFor, 0);
}

std::string GetGameTip() {
    platform::Preferences& kept = *Platform::Get().Preferences;
    if (!Loc::IsKeyExists(group, KeyOfTip(kept.GetInt(currentTip, -1)))) TakeNextTip(kept);
    const std::string tip = Loc::GetTranslation(group, KeyOfTip(kept.GetInt(currentTip)));
    return Loc::GetFormattedTranslation(group, "Tip: {0}", tip);
}

void AddGameTipTime(double seconds) {
    platform::Preferences& kept = *Platform::Get().Preferences;
    const double passed = std::max(kept.GetInt(readFor), 0) + seconds * 1000;
    if (passed < SecondsToRead(GetGameTip()) * 1000) kept.SetInt(readFor, int(passed));
    else TakeNextTip(kept);
}

}  // namespace kestrova::ui
