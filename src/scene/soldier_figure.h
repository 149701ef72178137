#pragma once

#include "engine/animation/animator.h"
#include "engine/render/renderers.h"

namespace kestrova::scene {

/// A soldier as part of the scenery, with a fixed look and pose.
class SoldierFigure : public Component {
    COMPONENT(SoldierFigure, Component)
    FIELD(int, Face)  // index of one of the texture's eight faces
    FIELD(std::shared_ptr<Material>, Cloth)
    FIELD(std::string, Stance, "ready")  // the animation trigger of the soldier's pose
    /// Seconds into the animation, so that several figures don't move in step.
    FIELD(float, Moment)

    void Created() override;
    void FirstFrame() override;
};

}  // namespace kestrova::scene
