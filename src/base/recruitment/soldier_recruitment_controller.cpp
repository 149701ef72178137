#include "base/recruitment/soldier_recruitment_controller.h"

#include "base/recruitment/recruitment_field_screen.h"
#include "base/recruitment/soldier_recruitment_screen.h"
#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/lost_request.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/cameras/recruit_field_camera_controller.h"
#include "ui/controls/game_objects_switcher.h"
#include "ui/popups/open_popups.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/places.h"
#include "ui/show/progress.h"

namespace kestrova::base {

using scene::MilitaryBaseCameraAnchorId, scene::MilitaryBaseCameraManager;
using ui::MenuScreensController;

REGISTER_COMPONENT(SoldierRecruitmentController)

void SoldierRecruitmentController::Created() {
    slots_ = Object().GetAllBelow<SoldierCreationSlotView>(Inactive::Included);
    for (const Handle<SoldierCreationSlotView>& each : slots_)
        Listen(each->Selected, &SoldierRecruitmentController::Slot_Selected);
    Listen(RecruitSwitcher->Moved,
           [this](const SceneObject& slot) { SelectSlot(*slot.Get<SoldierCreationSlotView>()); });
    player_ = GameContext::Find<model::Player>();
    if (!player_) return;
    ListenTo(*player_);
    SetRookies();
}

void SoldierRecruitmentController::FirstFrame() {
    if (const Handle<MilitaryBaseCameraManager> cameras = MilitaryBaseCameraManager::Instance())
        Listen(cameras->NavigationStarted, [this](scene::CameraAnchor& target) {
            if (target.Id == MilitaryBaseCameraAnchorId::RecruitmentField)
                target.IsCameraInteractive = IsCameraControllerEnabled();
        });
}

void SoldierRecruitmentController::ListenTo(model::Player& player) {
    Listen(player.RecruitmentField.SoldierCreationSucceeded, &SoldierRecruitmentController::SetRookies);
    Listen(player.Army.SoldierDeleted, &SoldierRecruitmentController::SetRookies);
    Listen(player.Offers.Updated, &SoldierRecruitmentController::SetRookies);
    Listen(player.RecruitmentField.NewRookiesGenerated, &SoldierRecruitmentController::SetRookies);
}

std::vector<Handle<SoldierCreationSlotView>> SoldierRecruitmentController::OccupiedSlots() const {
    const auto end = std::ranges::find_if(slots_, [](const auto& slot) { return !slot->Data(); });
    return {slots_.begin(), end};
}

void SoldierRecruitmentController::SetRookies() {
    const std::vector<model::SoldierRecruitmentData> rookies =
        player_->RecruitmentField.GetSoldiersCreationData();
    for (std::size_t i = 0; i < slots_.size(); ++i)
        if (i < rookies.size()) slots_[i]->SetSoldier(rookies[i]);
        else slots_[i]->Clear();
    std::vector<Handle<SceneObject>> row;
    for (const Handle<SoldierCreationSlotView>& each : OccupiedSlots()) row.push_back(each->Object());
    RecruitSwitcher->Initialize(std::move(row));
    SetupCameraController();
    const auto chosen = std::ranges::find_if(slots_, [](const auto& slot) { return slot->IsSelected(); });
    if (chosen != slots_.end()) RecruitSwitcher->SetCurrentObject((*chosen)->Object());
    else DeselectAll();
}

void SoldierRecruitmentController::SetupCameraController() {
    const auto occupied = OccupiedSlots();
    if (occupied.size() == 1) FieldCamera->EndTrackAt({});
    else if (!occupied.empty()) FieldCamera->EndTrackAt(occupied.back()->CameraPivot->World().Position);
}

void SoldierRecruitmentController::Slot_Selected(SoldierCreationSlotView& slot) {
    if (!MenuScreensController::IsCurrent<RecruitmentFieldScreen>() || ui::IsAnyPopupOpen()) return;
    for (const Handle<SoldierCreationSlotView>& each : OccupiedSlots()) each->SetInteractive(false);
    SelectSlot(slot);
}

void SoldierRecruitmentController::SelectSlot(SoldierCreationSlotView& slot) {
    const model::SoldierRecruitmentData& recruit = *slot.Data();
    if (player_->Army.IsEmpty() && !recruit.IsOffer) {
        slot.Select();
        return RecruitFirstSoldier(recruit.Rookie.Id);
    }
    for (const Handle<SoldierCreationSlotView>& each : OccupiedSlots())
        if (each.Get() != &slot) each->Deselect();
    slot.Select();
    RecruitSwitcher->SetCurrentObject(slot.Object());
    const bool isOnField = MenuScreensController::IsCurrent<RecruitmentFieldScreen>();
    if (isOnField) MenuScreensController::GetScreen<RecruitmentFieldScreen>().SetRecruitSelected(true);
    FieldCamera->SetEnabled(false);
    FieldCamera->MoveCameraTo(*slot.CameraPivot, TWEEN_TO_SOLDIER_DURATION);
    if (isOnField) opening_ = CallAfter(ScreenDelay, [this] { ShowScreen(); });
    else SlotSelected.Raise(*slot.Data());
}

void SoldierRecruitmentController::ShowScreen() {
    if (!MenuScreensController::IsCurrent<RecruitmentFieldScreen>()) return DeselectAll();
    SlotSelected.Raise(*RecruitSwitcher->CurrentObject()->Get<SoldierCreationSlotView>()->Data());
    MenuScreensController::ShowScreen<SoldierRecruitmentScreen>();
}

void SoldierRecruitmentController::RecruitFirstSoldier(int rookieIndex) {
    player_->RecruitmentField.RecruitForMoney(rookieIndex);
    ui::GoToRoom();
    ui::BlockInputUntilAnswer();  // blocks input: the player could recruit another soldier before the answer
    lost_ = model::WhenRequestLost(*player_, [this] {
        if (player_->Army.IsEmpty()) ui::GoToRecruits();
    });
}

void SoldierRecruitmentController::DeselectAll() {
    for (const Handle<SoldierCreationSlotView>& each : OccupiedSlots()) {
        each->SetInteractive(true);
        each->Deselect();
    }
    opening_.Stop();
    if (MenuScreensController::IsCurrent<RecruitmentFieldScreen>())
        MenuScreensController::GetScreen<RecruitmentFieldScreen>().SetRecruitSelected(false);
}

void SoldierRecruitmentController::StopCamera() { FieldCamera->StopMovement(); }

}  // namespace kestrova::base
