#pragma once

#include "engine/render/surroundings.h"
#include "engine/templates/fields.h"

namespace kestrova::scene {

/// The air of a place, beside its surroundings: whoever steps back from here sees the distance fade sooner.
class FogByDistance : public Component {
    COMPONENT(FogByDistance, Component)
    FIELD(Handle<SceneObject>, Eye)
    // How far the eye is away, and where the fog ends then. Between them it moves along.
    FIELD(float, NearDistance)
    FIELD(float, FarDistance)
    FIELD(float, NearFogEnd)
    FIELD(float, FarFogEnd)

    void LateFrame() override;
};

}  // namespace kestrova::scene
