#pragma once

#include "engine/singleton.h"
#include "scene/cameras/camera_anchors_navigation_controller.h"
#include "scene/cameras/navigation_history.h"
#include "scene/cameras/per_position_shaker.h"
#include "scene/sounds/military_base_sound_controller.h"
#include "ui/show/attention.h"

#include <set>

namespace kestrova::scene {

/// Whether the camera comes along when an anchor is set, or somebody else moves it.
enum class CameraPose { Placed, Kept };

/// The camera of the base: it always belongs to one of the anchors below this object, and everybody who wants to see
/// another place asks here.
class MilitaryBaseCameraManager : public Singleton<MilitaryBaseCameraManager> {
    COMPONENT(MilitaryBaseCameraManager, Component)
    FIELD(Handle<CameraAnchorsNavigationController>, CameraRig)
    FIELD(Handle<PerPositionShaker>, Eye)

    Event<CameraAnchor&> NavigationStarted, CameraAnchored, AnchorSet;

    bool IsGestureNavigationEnabled = false;
    /// The shown screen and popups decide in each frame whether the player may move the camera and travel.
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
    /// The player may go on: he is not under way, and nobody moves the camera or holds it still.
    bool HasArrived() const {
        return IsGestureNavigationEnabled && !IsCameraInTransition() && !journey_.IsRunning();
    }
    /// For whoever moves the camera himself: as long as he keeps this, anchors and gestures wait, and the player is busy.
    [[nodiscard]] ui::Attention Hold();
    CameraAnchor& GetAnchor(MilitaryBaseCameraAnchorId id) const;
    Handle<CameraAnchor> GetMostRecentAnchor(const std::vector<Handle<CameraAnchor>>& anchors) const {
        return history_.GetLastUsedAnchor(anchors);
    }

    /// The camera travels there, unless it is under way already.
    void NavigateTo(CameraAnchor& target);
    void NavigateTo(MilitaryBaseCameraAnchorId id) { NavigateTo(GetAnchor(id)); }
    /// Calls the function once the camera has arrived.
    void NavigateTo(CameraAnchor& target, std::function<void()> arrived);
    /// Takes the player there: the screen makes room for the way, and the one of that place comes with the arrival. A
    /// camera that is under way arrives first; of several wishes the last one counts.
    void TravelTo(MilitaryBaseCameraAnchorId id);
    // For whoever shows the player something in his base; TravelTo brings him back.
    /// Goods arrive, then windows and buttons make room. A camera that is under way arrives, the screen of that place does not.
    Routine ClearStage();
    /// And the camera flies there.
    Routine ShowPlace(MilitaryBaseCameraAnchorId id);
    void SetAnchor(CameraAnchor& anchor, CameraPose pose = CameraPose::Placed);

    // The player does not get to locked anchors by himself.
    bool IsAnchorLocked(MilitaryBaseCameraAnchorId id) const { return lockedAnchors_.contains(id); }
    void LockAnchor(MilitaryBaseCameraAnchorId id) { lockedAnchors_.insert(id); }
    void UnlockAnchor(MilitaryBaseCameraAnchorId id) { lockedAnchors_.erase(id); }

    bool IsCameraControllerEnabled() const { return controller_ && controller_->IsEnabled(); }
    void SetCameraControllerEnabled(bool isEnabled);

    void ShakeCamera(float duration, float strength) { Eye->StartShake(strength, duration); }
    void StopCameraShake() { Eye->StopShake(); }

private:
    Routine Travel(CameraAnchor& target);
    Routine Arrival() const;
    void Arrive(CameraAnchor& anchor);
    void AssociateWith(CameraAnchor& anchor);

    std::vector<Handle<CameraAnchor>> anchors_;
    NavigationHistory history_;
    Handle<CameraController> controller_;  // of the current anchor; none while the camera travels
    std::set<MilitaryBaseCameraAnchorId> lockedAnchors_;
    MilitaryBaseSoundController sounds_;
    Connection arrival_;
    RoutineHandle journey_;
    std::weak_ptr<const void> hold_;  // of all who move the camera
};

}  // namespace kestrova::scene
