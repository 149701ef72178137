#pragma once

#include "model/game.h"
#include "scene/military_base_location_settings.h"

namespace kestrova::base {

/// The game's location while the player is in his base.
class MilitaryBaseLocation : public model::Location {
public:
    explicit MilitaryBaseLocation(model::IGame& game, scene::MilitaryBaseLocationSettings settings =
                                                          scene::MilitaryBaseLocationSettings::Default())
        : Location(game), settings_(settings) {}

    void OnEntering() override;

private:
    scene::MilitaryBaseLocationSettings settings_;
    /// Makes settings_ available to the scene of the base.
    GameContext::Entry<scene::MilitaryBaseLocationSettings> entry_{settings_};
};

}  // namespace kestrova::base
