#pragma once

#include "engine/render/camera.h"
#include "engine/ui/widgets.h"

namespace kestrova::base {

/// Flies the camera of the base up to a soldier, or cuts to him while the screen is dark.
class SoldierSwitcherCameraController : public Component {
    COMPONENT(SoldierSwitcherCameraController, Component)
    static constexpr float CAM_TWEEN_TRANSFORM_TIME = 0.4f;
    static constexpr float CAM_DEFAULT_FADE_TIME = 0.2f;
    static constexpr float FOCUSED_CAMERA_FOV = 45;
    FIELD(Handle<SceneObject>, CameraRig)
    FIELD(Handle<Camera>, Eye)
    FIELD(Handle<Sprite>, FadePanel)

    enum class Way { Flight, Cut };
    /// On its way it is held; whoever wants it to rest there keeps a Hold() of his own.
    void TweenCameraTransform(const Transform& to, Way way, std::function<void()> arrived = [] {});
    void FadeOut(std::function<void()> dark);
    void FadeIn();
};

}  // namespace kestrova::base
