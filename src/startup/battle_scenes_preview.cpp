#include "startup/battle_scenes_preview.h"

#include "engine/templates/register_component.h"
#include "foundation/engine_log.h"
#include "foundation/game/conversions.h"
#include "foundation/game/landscapes.h"
#include "model/player/player.h"

#include <numeric>

namespace kestrova::startup {

REGISTER_COMPONENT(BattleScenesPreview)

void BattleScenesPreview::Created() {
    EngineLog::Write(LogKind::Warning, "Start debugging battle scenes.");
    const std::vector<BattleLocationName> places = EnumValues<BattleLocationName>();
    for (std::size_t i = 0; i < Scenes.size(); ++i)
        Listen(Scenes[i]->Click, [this, place = places.at(i)] { Show(place); });
}

/// `light`: 0 for daylight, or one of the scene's other lights.
static tutorial::StoredBattle BattleIn(BattleLocationName place, int light) {
    const int first = 1 + light % LightsCount * LandscapesCount;
    if (first > 1)
        return {.Place = place, .Segments = {first, first + 1, first + 2}, .WavesCount = 3, .IsStory = false};
    if (place != BattleLocationName::MultiwaveDesert)
        return {.Place = place, .Segments = {0}, .WavesCount = 3, .IsStory = false};
    std::vector<int> segments(10);
    std::iota(segments.begin(), segments.end(), 0);
    return {.Place = place, .Segments = segments, .WavesCount = 20, .IsStory = false};
}

void BattleScenesPreview::Show(BattleLocationName place) {
    const model::BattleEntrances& battles = model::ThePlayer().Battles;
    tutorial::OfflineArena& arena = arenas_.emplace_back(BattleIn(place, shown_[place]++));
    if (IsMultiwaveBattle(ToScene(place))) arena.InitiateBattle(battles);
    else battles.Show(arena.CreateBattleData(0), model::BattlePlaybackType::Replay);
}

}  // namespace kestrova::startup
