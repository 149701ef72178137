#pragma once

#include "engine/core.h"
#include "engine/layers.h"

namespace kestrova::battle {

class AnimatedSoldier;

/// The beam from the weapon of the soldier above to what he aims at, from the moment he takes aim until he fires.
class KeenEyeLaser : public Component {
    COMPONENT(KeenEyeLaser, Component)
    static constexpr int Order = 10;  // after he has turned to his target, before the beam is drawn
    FIELD(Handle<SceneObject>, Beam)
    FIELD(Handle<SceneObject>, Pointer)  // where it ends

    void Created() override;
    void LateFrame() override;

private:
    Handle<AnimatedSoldier> soldier_;
    LayerMask seen_;
};

}  // namespace kestrova::battle
