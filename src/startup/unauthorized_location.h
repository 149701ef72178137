#pragma once

#include "model/game.h"

namespace kestrova::startup {

/// Before and during the login.
class UnauthorizedLocation : public model::Location {
public:
    using Location::Location;
    void OnEntering() override {}

    void EnterMilitaryBase();
    void EnterRegistration() { Game.LoadScene(SceneName::Registration); }
};

}  // namespace kestrova::startup
