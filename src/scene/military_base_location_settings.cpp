#include "scene/military_base_location_settings.h"

#include "model/game_context.h"
#include "model/player/player.h"

namespace kestrova::scene {

MilitaryBaseLocationSettings MilitaryBaseLocationSettings::Default() {
    using enum kestrova::scene::MilitaryBaseCameraAnchorId;
    const auto* const player = GameContext::Find<model::Player>();
    return {.MilitaryBaseCameraAnchorId =
                player && player->Army.IsEmpty() ? RecruitmentField : CommandCenter};
}

MilitaryBaseLocationSettings MilitaryBaseLocationSettings::Current() {
    const auto* const chosen = GameContext::Find<MilitaryBaseLocationSettings>();
    return chosen ? *chosen : Default();
}

}  // namespace kestrova::scene
