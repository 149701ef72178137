#pragma once

#include "battle/field/battle_grid.h"
#include "engine/render/camera.h"
#include "scene/cameras/camera_drag.h"

namespace kestrova::battle {

ENUM(CameraControllingState, Static = 1, ManualControlling, AutoFocusPlusManualControlling, AutoFocus)

/// Whether the place is visible on the screen, not too close to its edge and not behind the buttons at the bottom. True
/// if there is no camera.
bool IsInPicture(glm::vec3 place);
/// How far the place is from the nearest edge of the screen, as a share of its width or height: negative outside, 1 if
/// there is no camera.
float DistanceToEdge(glm::vec3 place);

/// Moves the battle's camera. During the preparation it shows both squads from above. During the fight it follows the
/// soldiers and zooms in as their number falls. The player can turn it by dragging and zoom by pinching. In the state
/// Static the camera stays where it is, so other code can move it.
class BattleCameraManager : public Singleton<BattleCameraManager> {
    COMPONENT(BattleCameraManager, Component)
    FIELD(Handle<Camera>, Eye)
    // Views: distance from the middle between the squads, degrees downwards, height at which the camera looks.
    FIELD(glm::vec3, WidePreparation, 6.5f, 22.f, 0.59f)  // on screens of 16:9 and wider
    /// On screens of 4:3 and narrower. Between 4:3 and 16:9, the view is interpolated.
    FIELD(glm::vec3, NarrowPreparation, 6.5f, 23.f, 0.7f)
    FIELD(glm::vec3, FarEnd, 6.4f, 24.f, 0.68f)   // the view at zoom 0
    FIELD(glm::vec3, NearEnd, 3.5f, 20.f, 0.62f)  // the view at zoom 1
    // Small squads leave the front rows empty. For each empty row the camera looks this much higher.
    FIELD(float, LiftPerRow, 0.1f)
    FIELD(float, Middle, -0.35f)  // z of the point that the camera looks at
    FIELD(float, FocusSpeed, 3)
    FIELD(float, NormPositionMaxChangeStep, 0.2f)
    FIELD(float, MaxYaw, 12)     // degrees to each side
    FIELD(float, FreezeTime, 2)  // seconds after the last touch until the camera follows the fight again

    Event<> TweenFinished;

    void SetCameraControllingState(CameraControllingState state);
    CameraControllingState State() const { return state_; }

    void ShakeCamera(float seconds, float strength = 1);

    void TweenCameraToPreparationPhase(float seconds);
    void TweenCameraToBattleInitialState(float seconds);  // then the camera follows the fight

    void FirstFrame() override;
    void LateFrame() override;

private:
    struct Pose {
        glm::vec3 View;
        float Yaw = 0;

        bool operator==(const Pose&) const = default;
    };
    glm::vec3 ViewAt(float zoom) const { return glm::mix(FarEnd + glm::vec3(0, 0, lift_), NearEnd, zoom); }
    Transform TransformOf(const Pose& pose) const;  // relative to the parent
    /// The point's place on the screen, from -1 to 1 on both axes; none if it is behind the camera.
    std::optional<glm::vec2> Project(const Pose& pose, glm::vec3 point) const;
    bool IsSeen(const Pose& pose, Position cell, Camp camp) const;
    void CountEmptyRows();
    Pose PoseOfPreparation() const;
    float ZoomForAll() const;
    void TweenTo(const Pose& to, float seconds, CameraControllingState then);
    void ApplyPose();
    void PauseAutoFocus();
    bool IsPlayerControlling() const { return hold_ > 0; }
    bool IsFocusing() const;  // whether the camera follows the fight now
    void Zoom(const BattleGrid::Soldiers& soldiers, float share);
    void Turn(const BattleGrid::Soldiers& soldiers, float share);
    void LookAtLastFallen(const Handle<BattleSoldierView>& fallen, float share);

    CameraControllingState state_ = CameraControllingState::Static;
    Pose pose_;
    float zoom_ = 0;  // from 0, FarEnd, to 1, NearEnd
    float lift_ = 0;  // added to the height of the view because of empty rows
    float hold_ = 0;  // seconds until the camera moves by itself again after a touch
    float calm_ = 0;  // seconds since only one squad has soldiers left
    bool isPinching_ = false;
    bool isFocusing_ = false;  // the last value of IsFocusing, to log its changes
    std::optional<scene::CameraDrag> drag_;
};

}  // namespace kestrova::battle
