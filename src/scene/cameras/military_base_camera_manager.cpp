#include "scene/cameras/military_base_camera_manager.h"

#include "engine/templates/register_component.h"
#include "scene/military_base_location_settings.h"
#include "ui/popups/open_popups.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/places.h"
#include "ui/show/progress.h"
#include "ui/show/rewards.h"
#include "ui/top_panel/top_panel_presenter.h"

namespace kestrova::scene {

using ui::MenuScreensController;

REGISTER_COMPONENT(MilitaryBaseCameraManager)

void MilitaryBaseCameraManager::Created() {
    anchors_ = Object().GetAllBelow<CameraAnchor>(Inactive::Included);
    for (const Handle<CameraAnchor>& each : anchors_)
        if (const Handle<CameraController> controller = each->Controller()) controller->SetEnabled(false);
    Listen(CameraRig->CameraAnchored, &MilitaryBaseCameraManager::Arrive);
}

void MilitaryBaseCameraManager::FirstFrame() {
    const MilitaryBaseLocationSettings settings = MilitaryBaseLocationSettings::Current();
    CameraAnchor& anchor = GetAnchor(settings.MilitaryBaseCameraAnchorId);
    SetAnchor(anchor);
    if (settings.InitialMenuScreenType) MenuScreensController::ShowScreen(*settings.InitialMenuScreenType);
    else if (anchor.DefaultScreen) MenuScreensController::ShowScreen(*anchor.DefaultScreen);
}

void MilitaryBaseCameraManager::Frame() {
    if (!IsAutomaticControllerValidationEnabled || IsCameraInTransition()) return;
    const Handle<ui::MenuScreen> screen = MenuScreensController::CurrentScreen();
    const bool isFree = !ui::IsAnyPopupOpen();
    SetCameraControllerEnabled(isFree && (!screen || screen->IsCameraControllerEnabled));
    IsGestureNavigationEnabled = isFree && (!screen || screen->IsGestureNavigationEnabled);
}

CameraAnchor& MilitaryBaseCameraManager::GetAnchor(MilitaryBaseCameraAnchorId id) const {
    for (const Handle<CameraAnchor>& each : anchors_)
        if (each->Id == id) return *each;
    throw ArgumentError("There is no anchor with ID " + EnumName(id) + ".");
}

ui::Attention MilitaryBaseCameraManager::Hold() {
    ui::Attention hold = hold_.lock();
    if (!hold) hold_ = hold = std::make_shared<const ui::Attention>(ui::KeepAttention());
    return hold;
}

void MilitaryBaseCameraManager::NavigateTo(CameraAnchor& target) {
    if (IsCameraInTransition()) return;
    NavigationStarted.Raise(target);
    if (!CurrentAnchor()) return SetAnchor(target);
    SetCameraControllerEnabled(false);
    controller_ = {};
    CameraRig->NavigateTo(target);
}

void MilitaryBaseCameraManager::NavigateTo(CameraAnchor& target, std::function<void()> arrived) {
    if (IsCameraInTransition()) return;
    arrival_ = CameraAnchored.Once(std::move(arrived));
    NavigateTo(target);
}

void MilitaryBaseCameraManager::TravelTo(MilitaryBaseCameraAnchorId id) {
    journey_.Stop();
    journey_ = StartRoutine(Travel(GetAnchor(id)));
}

Routine MilitaryBaseCameraManager::Travel(CameraAnchor& target) {
    MenuScreensController::HideCurrentScreen();
    co_await WaitForArrival();
    MenuScreensController::HideCurrentScreen();  // the previous movement may have opened another screen
    NavigateTo(target);
    co_await WaitForArrival();
    if (!target.DefaultScreen) co_return;
    MenuScreensController::ShowScreen(*target.DefaultScreen);
    ui::TopPanelPresenter::Show();
}

Routine MilitaryBaseCameraManager::WaitForArrival() const {
    co_await Until([this] { return !IsCameraInTransition(); });
}

Routine MilitaryBaseCameraManager::ClearStage() {
    {
        // Blocks input at once. Otherwise a lesson or an offer could start before the next frame.
        const ui::Waiting fingers = ui::BlockInputDuringAnimation();
        co_await NextFrame();  // rewards of this frame have started to fly by then
        co_await Until([] { return !ui::IsRewardFlying(); });
    }
    journey_.Stop();
    ui::PopupManager::HideActivePopups();
    MenuScreensController::ShowScreen<ui::EmptyScreen>();
    co_await WaitForArrival();
}

Routine MilitaryBaseCameraManager::ShowPlace(MilitaryBaseCameraAnchorId id) {
    co_await ClearStage();
    NavigateTo(id);
    co_await WaitForArrival();
}

void MilitaryBaseCameraManager::SetAnchor(CameraAnchor& anchor, CameraPose pose) {
    if (pose == CameraPose::Kept) MakeCurrent(anchor);
    else if (!IsCameraInTransition()) CameraRig->AnchorCamera(anchor);
    AnchorSet.Raise(anchor);
}

void MilitaryBaseCameraManager::SetCameraControllerEnabled(bool isEnabled) {
    if (controller_) controller_->SetEnabled(isEnabled);
}

void MilitaryBaseCameraManager::Arrive(CameraAnchor& anchor) {
    MakeCurrent(anchor);
    anchor.SetupAfterAnchored();
    CameraAnchored.Raise(anchor);
}

void MilitaryBaseCameraManager::MakeCurrent(CameraAnchor& anchor) {
    const Handle<CameraAnchor> before = CurrentAnchor();
    history_.RememberTransition(before ? *before : anchor, anchor);
    SetCameraControllerEnabled(false);  // the previous anchor's controller would pull the camera back
    controller_ = anchor.Controller();
    sounds_.PlayMusicClip(anchor.Id);
}

}  // namespace kestrova::scene

namespace kestrova::ui {

using scene::MilitaryBaseCameraAnchorId;

static void TravelTo(MilitaryBaseCameraAnchorId id) {
    if (const auto cameras = scene::MilitaryBaseCameraManager::Instance()) cameras->TravelTo(id);
}

void GoToRoom() { TravelTo(MilitaryBaseCameraAnchorId::CommandCenter); }
void GoToRecruits() { TravelTo(MilitaryBaseCameraAnchorId::RecruitmentField); }
void GoToMap() { TravelTo(MilitaryBaseCameraAnchorId::Map); }

bool CanPlayerMoveCamera() {
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    return !cameras || cameras->HasArrived();
}

}  // namespace kestrova::ui
