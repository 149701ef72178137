#pragma once

#include "model/game.h"
#include "scene/cameras/camera_anchor.h"

#include <typeinfo>

namespace kestrova::scene {

/// How the base shows itself to somebody who comes in.
struct MilitaryBaseLocationSettings {
    kestrova::scene::MilitaryBaseCameraAnchorId MilitaryBaseCameraAnchorId{};
    const std::type_info* InitialMenuScreenType = nullptr;  // none: the screen that belongs to the anchor

    /// At the headquarters; without any soldier at the recruits.
    static MilitaryBaseLocationSettings Default();
    /// Of the place where the player is now, if that is the base.
    static MilitaryBaseLocationSettings Current();
};

/// The player is in his base.
class MilitaryBaseLocation : public model::Location {
public:
    explicit MilitaryBaseLocation(
        model::IGame& game, MilitaryBaseLocationSettings settings = MilitaryBaseLocationSettings::Default())
        : Location(game), Settings(settings) {}

    const MilitaryBaseLocationSettings Settings;

    void OnEntering() override;
};

}  // namespace kestrova::scene
