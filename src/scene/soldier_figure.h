#pragma once

#include "engine/animation/animator.h"
#include "engine/render/renderers.h"

namespace kestrova::scene {

/// A soldier who stands about: what he looks like and how he holds himself.
class SoldierFigure : public Component {
    COMPONENT(SoldierFigure, Component)
    FIELD(int, Face)  // one of eight
    FIELD(std::shared_ptr<Material>, Cloth)
    FIELD(std::string, Stance, "ready")  // the trigger that leads to it
    FIELD(float, Moment)                 // seconds into the stance, so that a squad does not move in step

    void Created() override;
    void FirstFrame() override;
};

}  // namespace kestrova::scene
