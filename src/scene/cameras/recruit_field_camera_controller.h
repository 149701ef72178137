#pragma once

#include "scene/cameras/camera_anchor.h"
#include "scene/cameras/camera_drag.h"

namespace kestrova::scene {

/// Slides the camera along a straight track in front of the recruits, and to one of them.
class RecruitFieldCameraController : public CameraController {
    COMPONENT(RecruitFieldCameraController, CameraController)
    FIELD(Handle<SceneObject>, StartPivot)
    FIELD(Handle<SceneObject>, EndPivot)
    FIELD(float, Speed, 0.005f)            // units a pixel
    FIELD(float, SmoothnessFactor, 0.12f)  // share of the remaining way in a frame

    void Enabled() override;
    void Frame() override;
    void Disabled() override { drag_.reset(); }

    /// The track ends where it is nearest to this place; none: it is one point, and the camera stands still.
    void EndTrackAt(std::optional<glm::vec3> place);
    std::optional<PivotInfo> GetClosestPivot(const PivotInfo& desired) const override;
    std::optional<PivotInfo> ArrivalPivot() const override { return PivotOn(0); }

    void MoveCameraTo(const SceneObject& pivot, float seconds);
    void StopMovement();

private:
    float ShareOf(glm::vec3 place) const;  // of the whole way between the pivots
    PivotInfo PivotOn(float share) const;

    float end_ = 1;     // of the track, as a share
    float target_ = 0;  // likewise
    std::optional<CameraDrag> drag_;
};

}  // namespace kestrova::scene
