#pragma once

#include "engine/core.h"

namespace kestrova::startup {

/// Goes on with a battle of which a new login tells while the player is in his base.
class MilitaryBaseReloginHandler : public Component {
    COMPONENT(MilitaryBaseReloginHandler, Component)

    void Created() override;

private:
    Connection lost_;
};

}  // namespace kestrova::startup
