#pragma once

#include "battle/field/battle_grid.h"
#include "engine/render/camera.h"
#include "scene/cameras/camera_drag.h"

namespace kestrova::battle {

ENUM(CameraControllingState, Static = 1, ManualControlling, AutoFocusPlusManualControlling, AutoFocus)

/// Well within what the battle's camera shows, above the buttons. Without a camera, everything is.
bool IsInPicture(glm::vec3 place);

/// The eye of a battle. It sees both squads from above while the player prepares, travels into the fight, and comes
/// closer as men fall. A finger may turn it and pinch it nearer for a while. Whoever sets it to Static may move its
/// object as he likes.
class BattleCameraManager : public Singleton<BattleCameraManager> {
    COMPONENT(BattleCameraManager, Component)
    FIELD(Handle<Camera>, Eye)
    // Views: how far from the middle between the squads, degrees from above, height of the place that is looked at.
    FIELD(glm::vec3, WidePreparation, 6.5f, 22.f, 0.59f)   // on screens of 16:9 and wider
    FIELD(glm::vec3, NarrowPreparation, 6.5f, 23.f, 0.7f)  // of 4:3 and narrower; others lie between the two
    FIELD(glm::vec3, FarEnd, 6.4f, 24.f, 0.68f)            // of the way on which it comes closer
    FIELD(glm::vec3, NearEnd, 3.5f, 20.f, 0.62f)
    // Small squads leave the rows before them empty: for each, it looks so much higher, and they stand lower in the picture.
    FIELD(float, LiftPerRow, 0.1f)
    FIELD(float, Middle, -0.35f)  // where that place lies between viewer and horizon
    FIELD(float, FocusSpeed, 3)
    FIELD(float, NormPositionMaxChangeStep, 0.2f)
    FIELD(float, MaxYaw, 12)     // degrees to each side
    FIELD(float, FreezeTime, 2)  // seconds after the finger until it follows the fight again

    Event<> TweenFinished;

    void SetCameraControllingState(CameraControllingState state);
    CameraControllingState State() const { return state_; }

    void ShakeCamera(float seconds, float strength = 1);

    void TweenCameraToPreparationPhase(float seconds);
    void TweenCameraToBattleInitialState(float seconds);  // and from there it follows the fight

    void FirstFrame() override;
    void LateFrame() override;

private:
    struct Pose {
        glm::vec3 View;
        float Yaw = 0;

        bool operator==(const Pose&) const = default;
    };
    glm::vec3 ViewAt(float zoom) const { return glm::mix(FarEnd + glm::vec3(0, 0, lift_), NearEnd, zoom); }
    Transform PlaceOf(const Pose& pose) const;  // below the parent
    /// Where the point lies in the picture, from -1 to 1 on both axes; none behind the camera.
    std::optional<glm::vec2> Project(const Pose& pose, glm::vec3 point) const;
    bool IsSeen(const Pose& pose, Position cell, Camp camp) const;
    void CountEmptyRows();
    Pose PoseOfPreparation() const;
    float ZoomForAll() const;
    void Travel(const Pose& to, float seconds, CameraControllingState then);
    void Place();
    void Take();
    bool IsHeld() const { return hold_ > 0; }
    bool IsFocusing() const;  // on the fight, by itself
    void Zoom(const BattleGrid::Soldiers& soldiers, float share);
    void Turn(const BattleGrid::Soldiers& soldiers, float share);
    void LookAtLastFallen(const Handle<BattleSoldierView>& fallen, float share);

    CameraControllingState state_ = CameraControllingState::Static;
    Pose pose_;
    float zoom_ = 0;  // on the way from the far end to the near one
    float lift_ = 0;  // for the empty rows
    float hold_ = 0;  // seconds until the player gives the camera back
    float calm_ = 0;  // seconds since only one side is left
    bool isPinching_ = false;
    bool isFocusing_ = false;  // when the log was last told
    std::optional<scene::CameraDrag> drag_;
};

}  // namespace kestrova::battle
