#pragma once

#include "scene/cameras/camera_anchor.h"

#include <typeinfo>

namespace kestrova::scene {

/// How the base shows itself to somebody who comes in.
struct MilitaryBaseLocationSettings {
    kestrova::scene::MilitaryBaseCameraAnchorId MilitaryBaseCameraAnchorId{};
    const std::type_info* InitialMenuScreenType = nullptr;  // none: the screen that belongs to the anchor
    bool IsLeftInPeace = false;  // after a defeat or a story no offers or letters open by themselves

    /// At the headquarters; without any soldier at the recruits.
    static MilitaryBaseLocationSettings Default();
    /// Those with which the player has come.
    static MilitaryBaseLocationSettings Current();
};

}  // namespace kestrova::scene
