#pragma once

#include "scene/cameras/camera_anchor.h"
#include "scene/cameras/camera_drag.h"

namespace kestrova::scene {

/// Lets the player turn the camera about the vertical axis.
class CameraRotationController : public CameraController {
    COMPONENT(CameraRotationController, CameraController)
    FIELD(float, HorizontalAngleMin, -360)  // degrees, in world space
    FIELD(float, HorizontalAngleMax, 360)
    FIELD(float, HorizontalSensitivity, 0.12f)  // degrees per pixel
    FIELD(bool, InvertControls, true)           // whether the camera turns against the finger's direction
    FIELD(float, SmoothRotationSpeed, 10)       // share of the remaining angle per second
    // The edges of the picture never pass these objects. Without them, the minimum and maximum angles apply.
    OPTIONAL(Handle<SceneObject>, LeftBlocker)
    OPTIONAL(Handle<SceneObject>, RightBlocker)

    Event<> StartedControlling, FinishedControlling;

    void Enabled() override;
    void LateFrame() override;
    void Disabled() override;

    float HorizontalAngle() const;  // -180 to 180 degrees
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
