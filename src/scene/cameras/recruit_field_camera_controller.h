#pragma once

#include "scene/cameras/camera_anchor.h"
#include "scene/cameras/camera_drag.h"

namespace kestrova::scene {

/// Lets the player slide the camera along a straight track in front of the recruits. MoveCameraTo shows one recruit.
class RecruitFieldCameraController : public CameraController {
    COMPONENT(RecruitFieldCameraController, CameraController)
    FIELD(Handle<SceneObject>, StartPivot)
    FIELD(Handle<SceneObject>, EndPivot)
    FIELD(float, Speed, 0.005f)  // units per pixel
    /// Share of the remaining distance per frame, at 60 frames per second.
    FIELD(float, SmoothnessFactor, 0.12f)

    void Enabled() override;
    void Frame() override;
    void Disabled() override { drag_.reset(); }

    /// Shortens the track: it ends at its point nearest to `place`. If `place` is empty, the camera stays at the start.
    void EndTrackAt(std::optional<glm::vec3> place);
    std::optional<PivotInfo> GetClosestPivot(const PivotInfo& desired) const override;
    std::optional<PivotInfo> ArrivalPivot() const override { return PivotOn(0); }

    void MoveCameraTo(const SceneObject& pivot, float seconds);
    void StopMovement();

private:
    /// The track's point nearest to `place`: 0 at StartPivot, 1 at EndPivot.
    float NearestShare(glm::vec3 place) const;
    PivotInfo PivotOn(float share) const;

    float end_ = 1;     // of the track: 0 at StartPivot, 1 at EndPivot
    float target_ = 0;  // where the camera glides to: 0 at StartPivot, 1 at EndPivot
    std::optional<CameraDrag> drag_;
};

}  // namespace kestrova::scene
