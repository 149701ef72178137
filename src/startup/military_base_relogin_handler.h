#pragma once

#include "engine/core.h"

namespace kestrova::startup {

/// If the player has a pending battle after a new login, leads him from his base to this battle.
class MilitaryBaseReloginHandler : public Component {
    COMPONENT(MilitaryBaseReloginHandler, Component)

    void Created() override;

private:
    Connection lost_;
};

}  // namespace kestrova::startup
