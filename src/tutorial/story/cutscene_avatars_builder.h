#pragma once

#include "engine/core.h"
#include "records/army_data.h"

namespace kestrova::tutorial {

/// The places of the player's soldiers in a part of a cutscene.
class CutsceneAvatarsBuilder : public Component {
    COMPONENT(CutsceneAvatarsBuilder, Component)
    FIELD(std::vector<Handle<SceneObject>>, SoldiersAvatars)  // somebody stands in for each

    void BuildAvatars(const std::vector<model::AbstractSoldierData>& soldiers);
};

}  // namespace kestrova::tutorial
