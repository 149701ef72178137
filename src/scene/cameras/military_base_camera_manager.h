#pragma once

#include "engine/singleton.h"
#include "scene/cameras/camera_anchors_navigation_controller.h"
#include "scene/cameras/navigation_history.h"
#include "scene/cameras/per_position_shaker.h"
#include "scene/sounds/military_base_sound_controller.h"
#include "ui/show/attention.h"

#include <set>

namespace kestrova::scene {

/// Whether SetAnchor moves the camera to the anchor (Placed), or leaves it where it is (Kept), for callers that move it
/// themselves.
enum class CameraPose { Placed, Kept };

/// Moves the camera of the base between the anchors among this object's children.
class MilitaryBaseCameraManager : public Singleton<MilitaryBaseCameraManager> {
    COMPONENT(MilitaryBaseCameraManager, Component)
    FIELD(Handle<CameraAnchorsNavigationController>, CameraRig)
    FIELD(Handle<PerPositionShaker>, Eye)

    Event<CameraAnchor&> NavigationStarted, CameraAnchored, AnchorSet;

    bool IsGestureNavigationEnabled = false;
    /// If true, the current screen and popups decide in each frame whether the player can drag the camera and use
    /// gestures to move it to other anchors.
    bool IsAutomaticControllerValidationEnabled = true;

    void Created() override;
    void FirstFrame() override;
    void Frame() override;

    kestrova::Camera& Camera() const { return *CameraRig->Camera; }
    PivotInfo CurrentCameraPivot() const { return CameraRig->CurrentPivot(); }
    Handle<CameraAnchor> CurrentAnchor() const { return history_.CurrentAnchor(); }
    Handle<CameraAnchor> PreviousAnchor() const { return history_.PreviousAnchor(); }
    bool IsAt(MilitaryBaseCameraAnchorId id) const { return CurrentAnchor() && CurrentAnchor()->Id == id; }
    bool IsCameraInTransition() const { return CameraRig->IsInTransition() || !hold_.expired(); }
    /// Whether the player can move the camera to another anchor now: no movement is running, nothing holds the camera,
    /// and the current screen allows it.
    bool HasArrived() const {
        return IsGestureNavigationEnabled && !IsCameraInTransition() && !journey_.IsRunning();
    }
    /// For code that moves the camera itself. As long as the caller keeps the result, IsCameraInTransition is true, so
    /// gestures and NavigateTo don't move the camera, and the player counts as busy.
    [[nodiscard]] ui::Attention Hold();
    CameraAnchor& GetAnchor(MilitaryBaseCameraAnchorId id) const;
    Handle<CameraAnchor> GetMostRecentAnchor(const std::vector<Handle<CameraAnchor>>& anchors) const {
        return history_.GetLastUsedAnchor(anchors);
    }

    /// Moves the camera to the anchor. Ignored if another movement is running.
    void NavigateTo(CameraAnchor& target);
    void NavigateTo(MilitaryBaseCameraAnchorId id) { NavigateTo(GetAnchor(id)); }
    /// Calls `arrived` when the camera has reached the anchor.
    void NavigateTo(CameraAnchor& target, std::function<void()> arrived);
    /// Hides the current screen, moves the camera to the anchor and opens the anchor's default screen. If the camera is
    /// already moving, waits for the end of that movement. A later call cancels an earlier call that isn't finished.
    void TravelTo(MilitaryBaseCameraAnchorId id);
    // ClearStage and ShowPlace prepare a presentation in the base. Call TravelTo after the presentation, to return to a
    // screen.
    /// Waits for flying rewards, closes all popups and hides the screen. Ends when the camera stands still.
    Routine ClearStage();
    /// Prepares the base as ClearStage does, then moves the camera to the anchor.
    Routine ShowPlace(MilitaryBaseCameraAnchorId id);
    void SetAnchor(CameraAnchor& anchor, CameraPose pose = CameraPose::Placed);

    // Gestures and taps don't move the camera to locked anchors. NavigateTo and TravelTo do.
    bool IsAnchorLocked(MilitaryBaseCameraAnchorId id) const { return lockedAnchors_.contains(id); }
    void LockAnchor(MilitaryBaseCameraAnchorId id) { lockedAnchors_.insert(id); }
    void UnlockAnchor(MilitaryBaseCameraAnchorId id) { lockedAnchors_.erase(id); }

    bool IsCameraControllerEnabled() const { return controller_ && controller_->IsEnabled(); }
    void SetCameraControllerEnabled(bool isEnabled);

    void ShakeCamera(float duration, float strength) { Eye->StartShake(strength, duration); }
    void StopCameraShake() { Eye->StopShake(); }

private:
    Routine Travel(CameraAnchor& target);
    Routine WaitForArrival() const;
    void Arrive(CameraAnchor& anchor);
    void MakeCurrent(CameraAnchor& anchor);

    std::vector<Handle<CameraAnchor>> anchors_;
    NavigationHistory history_;
    /// The controller of the current anchor. Null while the camera moves to another anchor.
    Handle<CameraController> controller_;
    std::set<MilitaryBaseCameraAnchorId> lockedAnchors_;
    MilitaryBaseSoundController sounds_;
    Connection arrival_;
    RoutineHandle journey_;
    std::weak_ptr<const void> hold_;  // shared by all callers of Hold
};

}  // namespace kestrova::scene
