#pragma once

#include "model/game.h"

namespace kestrova::base {

/// The player is in his base.
class MilitaryBaseLocation : public model::Location {
public:
    using Location::Location;
    void OnEntering() override {}
};

}  // namespace kestrova::base
