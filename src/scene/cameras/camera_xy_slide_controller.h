#pragma once

#include "scene/cameras/camera_anchor.h"
#include "scene/cameras/camera_drag.h"

namespace kestrova::scene {

/// Lets the player slide the camera horizontally and vertically. Its z position stays that of this object.
class CameraXYSlideController : public CameraController {
    COMPONENT(CameraXYSlideController, CameraController)
    static constexpr float Endless = 1e6f;
    FIELD(glm::vec2, Lowest, -Endless, -Endless)  // limits of the camera's position, in world space
    FIELD(glm::vec2, Highest, Endless, Endless)
    OPTIONAL(Handle<SceneObject>, LookAtPoint)
    /// The camera moves against the finger, so that the world follows the finger.
    FIELD(bool, IsInverted, true)
    FIELD(float, MovementFactor, 0.004f)  // units per pixel
    /// Share of the remaining distance per frame, at 60 frames per second.
    FIELD(float, SmoothnessFactor, 0.12f)

    void Enabled() override;
    void Frame() override;
    void Disabled() override { drag_.reset(); }

    std::optional<PivotInfo> GetClosestPivot(const PivotInfo& desired) const override;
    void SetXYBounds(glm::vec3 vertex1, glm::vec3 vertex2);
    /// SetTargetPosition lets the camera glide to the position, SetPosition moves it without animation.
    void SetTargetPosition(glm::vec3 position) { target_ = Clamped(position); }
    void SetPosition(glm::vec3 position);

private:
    glm::vec3 Clamped(glm::vec3 position) const;
    void Move(glm::vec3 position);

    glm::vec3 target_{0};
    std::optional<CameraDrag> drag_;
};

}  // namespace kestrova::scene
