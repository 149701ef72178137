#pragma once

#include "engine/core.h"
#include "records/army_data.h"

namespace kestrova::tutorial {

/// Turns the placeholder soldiers of a cutscene's part into the player's soldiers.
class CutsceneAvatarsBuilder : public Component {
    COMPONENT(CutsceneAvatarsBuilder, Component)
    FIELD(std::vector<Handle<SceneObject>>, SoldiersAvatars)  // the placeholder soldiers

    void BuildAvatars(const std::vector<model::AbstractSoldierData>& soldiers);
};

}  // namespace kestrova::tutorial
