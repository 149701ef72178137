#pragma once

#include "engine/render/camera.h"
#include "engine/ui/widgets.h"

namespace kestrova::base {

/// Moves the camera of the base to a soldier: with a flight, or with a cut while the screen is dark.
class SoldierSwitcherCameraController : public Component {
    COMPONENT(SoldierSwitcherCameraController, Component)
    static constexpr float CAM_TWEEN_TRANSFORM_TIME = 0.4f;
    static constexpr float CAM_DEFAULT_FADE_TIME = 0.2f;
    static constexpr float FOCUSED_CAMERA_FOV = 45;
    FIELD(Handle<SceneObject>, CameraRig)
    FIELD(Handle<Camera>, Eye)
    FIELD(Handle<Sprite>, FadePanel)

    enum class Way { Flight, Cut };
    /// Keeps MilitaryBaseCameraManager::Hold until the camera arrives. If the camera has to stay there, the caller must
    /// also call Hold.
    void TweenCameraTransform(const Transform& to, Way way, std::function<void()> arrived = [] {});
    void FadeOut(std::function<void()> dark);
    void FadeIn();
};

}  // namespace kestrova::base
