#include "scene/military_base_location.h"

#include "model/player/player.h"
#include "platform/platform.h"

namespace kestrova::scene {

MilitaryBaseLocationSettings MilitaryBaseLocationSettings::Default() {
    using enum kestrova::scene::MilitaryBaseCameraAnchorId;
    const auto* const player = GameContext::Find<model::Player>();
    return {.MilitaryBaseCameraAnchorId =
                player && player->Army.IsEmpty() ? RecruitmentField : CommandCenter};
}

MilitaryBaseLocationSettings MilitaryBaseLocationSettings::Current() {
    const auto* const game = GameContext::Find<model::IGame>();
    const auto* const base =
        game ? dynamic_cast<const MilitaryBaseLocation*>(game->CurrentLocation()) : nullptr;
    return base ? base->Settings : Default();
}

void MilitaryBaseLocation::OnEntering() { Platform::Get().KeepScreenOn(false); }

}  // namespace kestrova::scene
