#pragma once

#include "scene/cameras/camera_anchor.h"
#include "scene/cameras/camera_drag.h"

namespace kestrova::scene {

/// Slides the camera in front of a wall of the world, as far from it as this object is.
class CameraXYSlideController : public CameraController {
    COMPONENT(CameraXYSlideController, CameraController)
    static constexpr float Endless = 1e6f;
    FIELD(glm::vec2, Lowest, -Endless, -Endless)  // the camera's places, in the world
    FIELD(glm::vec2, Highest, Endless, Endless)
    OPTIONAL(Handle<SceneObject>, LookAtPoint)
    FIELD(bool, IsInverted, true)          // the camera goes against the finger, so that the world follows it
    FIELD(float, MovementFactor, 0.004f)   // units a pixel
    FIELD(float, SmoothnessFactor, 0.12f)  // share of the remaining way in a frame

    void Enabled() override;
    void Frame() override;
    void Disabled() override { drag_.reset(); }

    std::optional<PivotInfo> GetClosestPivot(const PivotInfo& desired) const override;
    void SetXYBounds(glm::vec3 vertex1, glm::vec3 vertex2);
    /// The camera glides there, or stands there at once.
    void SetTargetPosition(glm::vec3 position) { target_ = Clamped(position); }
    void SetPosition(glm::vec3 position);

private:
    glm::vec3 Clamped(glm::vec3 position) const;
    void Move(glm::vec3 position);

    glm::vec3 target_{0};
    std::optional<CameraDrag> drag_;
};

}  // namespace kestrova::scene
