#pragma once

#include "scene/cameras/camera_anchor.h"

#include <typeinfo>

namespace kestrova::scene {

/// What the player sees first when the base has been loaded.
struct MilitaryBaseLocationSettings {
    kestrova::scene::MilitaryBaseCameraAnchorId MilitaryBaseCameraAnchorId{};
    const std::type_info* InitialMenuScreenType = nullptr;  // null: the anchor's default screen
    /// True after a defeat or a cutscene: no offers open by themselves, and new letters only when the player rests.
    bool HasNoOffers = false;

    /// The camera starts at the headquarters, or at the recruits if the army is empty.
    static MilitaryBaseLocationSettings Default();
    /// The settings of the current location, or Default.
    static MilitaryBaseLocationSettings Current();
};

}  // namespace kestrova::scene
