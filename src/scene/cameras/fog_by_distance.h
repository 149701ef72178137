#pragma once

#include "engine/render/surroundings.h"
#include "engine/templates/fields.h"

namespace kestrova::scene {

/// Changes the end of the fog with the distance between the camera and this object. Add it to the object with the
/// Surroundings.
class FogByDistance : public Component {
    COMPONENT(FogByDistance, Component)
    FIELD(Handle<SceneObject>, Eye)
    // The fog ends at NearFogEnd if Eye is NearDistance away, and at FarFogEnd if it is FarDistance away. In between,
    // the fog's end is interpolated.
    FIELD(float, NearDistance)
    FIELD(float, FarDistance)
    FIELD(float, NearFogEnd)
    FIELD(float, FarFogEnd)

    void LateFrame() override;
};

}  // namespace kestrova::scene
