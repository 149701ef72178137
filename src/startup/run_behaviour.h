#pragma once

#include "engine/core.h"

namespace kestrova::startup {

/// Begins a new game each time the start scene is loaded.
class RunBehaviour : public Component {
    COMPONENT(RunBehaviour, Component)
    static constexpr int Order = -100;  // created before StartScreenController, which needs the new game

    void Created() override;
};

}  // namespace kestrova::startup
