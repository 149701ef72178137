#pragma once

#include "engine/render/camera.h"
#include "engine/templates/fields.h"

namespace kestrova::scene {

/// A place out of sight that is looked at in place of the scene: its camera becomes the main one, so fingers and marks
/// find what stands there. The scene's own camera rests meanwhile.
class SideStage : public Component {
    COMPONENT(SideStage, Component)
    FIELD(Handle<SceneObject>, StageCamera)  // inactive, with the tag MainCamera

    void Show();
    void Hide();

private:
    Handle<Camera> resting_;
};

}  // namespace kestrova::scene
