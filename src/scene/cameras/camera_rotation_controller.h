#pragma once

#include "scene/cameras/camera_anchor.h"
#include "scene/cameras/camera_drag.h"

namespace kestrova::scene {

/// Turns the camera about the vertical axis.
class CameraRotationController : public CameraController {
    COMPONENT(CameraRotationController, CameraController)
    FIELD(float, HorizontalAngleMin, -360)  // degrees, in the world
    FIELD(float, HorizontalAngleMax, 360)
    FIELD(float, HorizontalSensitivity, 0.12f)  // degrees a pixel
    FIELD(bool, InvertControls, true)           // the camera turns against the finger
    FIELD(float, SmoothRotationSpeed, 10)       // a second
    // What may be seen at most: the picture never goes beyond these places.
    OPTIONAL(Handle<SceneObject>, LeftBlocker)
    OPTIONAL(Handle<SceneObject>, RightBlocker)

    Event<> StartedControlling, FinishedControlling;

    void Enabled() override;
    void LateFrame() override;
    void Disabled() override;

    float HorizontalAngle() const;  // -180 to 180
    float TargetHorizontalAngle() const { return Clamped(target_); }
    void SetTargetHorizontalAngle(float degrees) { target_ = degrees; }

private:
    float Clamped(float degrees) const;
    std::optional<float> AngleTo(const Handle<SceneObject>& blocker) const;

    float target_ = 0;
    std::optional<CameraDrag> drag_;
    bool wasDragging_ = false;
};

}  // namespace kestrova::scene
