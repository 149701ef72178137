#pragma once

#include "engine/render/camera.h"
#include "scene/cameras/camera_anchor.h"

namespace kestrova::scene {

/// The rig that carries the camera of the base from one anchor to the next.
class CameraAnchorsNavigationController : public Component {
    COMPONENT(CameraAnchorsNavigationController, Component)
    static constexpr float CAMERA_TRANSITION_TIME = 0.4f;
    FIELD(Handle<kestrova::Camera>, Camera)

    Event<CameraAnchor&> CameraAnchored;

    bool IsInTransition() const { return bool(target_); }
    Handle<CameraAnchor> Target() const { return target_; }  // none: it rests
    PivotInfo CurrentPivot() const { return PivotInfo::Of(Object()); }

    void NavigateTo(CameraAnchor& anchor);    // not while it is under way
    void AnchorCamera(CameraAnchor& anchor);  // at once

private:
    static void MoveShadowsTo(const PivotInfo& pivot);

    Handle<CameraAnchor> target_;
};

/// Changes a camera's field of view over time; a new change takes the place of a running one.
void SmoothFieldOfView(Camera& camera, float to, float seconds);

}  // namespace kestrova::scene
