#pragma once

#include "engine/render/camera.h"
#include "scene/cameras/camera_anchor.h"

namespace kestrova::scene {

/// Moves the camera of the base from one anchor to the next.
class CameraAnchorsNavigationController : public Component {
    COMPONENT(CameraAnchorsNavigationController, Component)
    static constexpr float CAMERA_TRANSITION_TIME = 0.4f;
    FIELD(Handle<kestrova::Camera>, Camera)

    Event<CameraAnchor&> CameraAnchored;

    bool IsInTransition() const { return bool(target_); }
    Handle<CameraAnchor> Target() const { return target_; }  // null if the camera isn't moving
    PivotInfo CurrentPivot() const { return PivotInfo::Of(Object()); }

    void NavigateTo(CameraAnchor& anchor);    // ignored while the camera moves to an anchor
    void AnchorCamera(CameraAnchor& anchor);  // moves the camera without animation

private:
    static void MoveShadowsTo(const PivotInfo& pivot);

    Handle<CameraAnchor> target_;
};

/// Animates a camera's field of view to `to` degrees. Replaces a running animation.
void SmoothFieldOfView(Camera& camera, float to, float seconds);

}  // namespace kestrova::scene
