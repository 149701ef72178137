#pragma once

#include "engine/core.h"
#include "engine/layers.h"

namespace kestrova::battle {

class AnimatedSoldier;

/// A laser beam from the soldier's weapon to his target, visible while he takes aim. The soldier is a parent object.
class KeenEyeLaser : public Component {
    COMPONENT(KeenEyeLaser, Component)
    static constexpr int Order = 10;  // after the soldier has turned to his target, before the beam is drawn
    FIELD(Handle<SceneObject>, Beam)
    FIELD(Handle<SceneObject>, Pointer)  // the spot at the end of the beam

    void Created() override;
    void LateFrame() override;

private:
    Handle<AnimatedSoldier> soldier_;
    LayerMask seen_;
};

}  // namespace kestrova::battle
