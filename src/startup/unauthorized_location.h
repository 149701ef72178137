#pragma once

#include "model/game.h"

namespace kestrova::startup {

/// The player's location before he is logged in.
class UnauthorizedLocation : public model::Location {
public:
    using Location::Location;
    void OnEntering() override {}

    void EnterMilitaryBase();
    void EnterRegistration() { Game.LoadScene(SceneName::Registration); }
};

}  // namespace kestrova::startup
