#pragma once

#include "engine/core.h"
#include "engine/render/surroundings.h"
#include "engine/templates/templates.h"

namespace kestrova::battle {

/// A landscape that goes on: each wave is fought a bit further to the right, and the camera follows the soldiers there.
class MultiwaveEnvironment : public Component {
    COMPONENT(MultiwaveEnvironment, Component)
    FIELD(Template, Segment)
    FIELD(float, SegmentWidth, 9)
    FIELD(float, MoveCameraTimeFactor, 0.8f)  // of the time that the soldiers run
    FIELD(Handle<SceneObject>, Eye)
    FIELD(Handle<Surroundings>, Light)  // its shadows move along

    void Created() override;
    void FirstFrame() override;

private:
    void AddSegment();
    void GoOn();
    void MoveCamera(float runSeconds);

    std::vector<Handle<SceneObject>> segments_;  // the oldest first
    int next_ = -1;                              // the first one stands behind the soldiers
    glm::vec3 eye_{0}, shadow_{0};               // where they belong at the first wave
    float way_ = 0;
};

}  // namespace kestrova::battle
