#pragma once

#include "engine/render/camera.h"
#include "engine/templates/fields.h"

namespace kestrova::scene {

/// A separate stage that is shown instead of the scene. StageCamera becomes the main camera, so taps and WorldMarks
/// work on the stage. The scene's own camera is disabled meanwhile.
class SideStage : public Component {
    COMPONENT(SideStage, Component)
    FIELD(Handle<SceneObject>, StageCamera)  // inactive, with the tag MainCamera

    void Show();
    void Hide();

private:
    Handle<Camera> resting_;
};

}  // namespace kestrova::scene
