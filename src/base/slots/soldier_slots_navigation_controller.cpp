#include "base/slots/soldier_slots_navigation_controller.h"

#include "base/slots/growth_effects.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "model/army/soldier.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/popups/open_popups.h"
#include "ui/show/soldiers.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::base {

using scene::MilitaryBaseCameraManager;

REGISTER_COMPONENT(SoldierSlotsNavigationController)

/// Whether the player sees this soldier in the gym. While a soldier's screen is open, all others are hidden.
static bool IsSeenInGym(const SoldierSlot& mat) {
    return MilitaryBaseCameraManager::Instance()->IsAt(scene::MilitaryBaseCameraAnchorId::Gym) &&
           mat.Avatar()->IsActive();
}

void SoldierSlotsNavigationController::Created() {
    Listen(Soldiers->SoldierSelected, &SoldierSlotsNavigationController::Slots_SoldierSelected);
    Listen(Soldiers->SoldierStatusHasChanged,
           &SoldierSlotsNavigationController::Slots_SoldierStatusHasChanged);
    Listen(Soldiers->SlotsUpdated, &SoldierSlotsNavigationController::Slots_Updated);
    Listen(SoldierSwitcher->Moved, [this](const SceneObject& object) {
        SoldierSlot& slot = *object.Get<SoldierSlot>();
        if (!slot.IsEmpty()) return FocusOnSlot(slot, Way::Flight, Screen::AtOnce);
        FocusOnSoldier(*currentSoldierId_);  // the slot is empty by now: updates the list of slots
    });
}

void SoldierSlotsNavigationController::FocusOnSoldier(int soldierId, Way way, Screen screen) {
    const Handle<SoldierSlot> slot = Soldiers->GetSlotWithSoldier(soldierId);
    if (!slot) return;
    InitializeSwitcherForRoom(slot->Room);
    FocusOnSlot(*slot, way, screen);
}

Handle<SceneObject> SoldierSlotsNavigationController::GetCurrentSoldierPivot() const {
    const Handle<SoldierSlot> slot =
        currentSoldierId_ ? Soldiers->GetSlotWithSoldier(*currentSoldierId_) : nullptr;
    return slot ? Handle<SceneObject>(slot->Object()) : nullptr;
}

void SoldierSlotsNavigationController::InitializeSwitcherForRoom(RoomName room) {
    std::vector<Handle<SceneObject>> row;
    for (const auto& slot :
         Soldiers->GetSlotsInRoom(room, [](const SoldierSlot& each) { return !each.IsEmpty(); }))
        row.push_back(slot->Object());
    SoldierSwitcher->Initialize(std::move(row));
}

void SoldierSlotsNavigationController::FocusOnSlot(SoldierSlot& slot, Way way, Screen screen) {
    MilitaryBaseCameraManager& cameras = *MilitaryBaseCameraManager::Instance();
    const int soldierId = slot.Soldier()->Id;
    const bool isInFocus = ui::IsSoldierScreenOpen() && currentSoldierId_ == soldierId;
    if (!ui::IsSoldierScreenOpen()) {
        cameFrom_ = cameras.CurrentAnchor();
        cameFrom_->ArriveNear(cameras.CurrentCameraPivot());
    }
    cameras.SetAnchor(cameras.GetAnchor(scene::ToAnchorId(slot.Room)), scene::CameraPose::Kept);
    if (screen == Screen::AtOnce) ui::ShowSoldier(soldierId);
    SoldierSwitcher->SetCurrentObject(slot.Object());
    currentSoldierId_ = soldierId;
    // A new recruit has spoken just before his screen opens by itself. A purchase updates the slots, which calls this for
    // the soldier who is already in focus. Only a soldier who has moved to another room, with a cut, answers again.
    if (screen == Screen::AtOnce && (!isInFocus || way == Way::Cut))
        AudioController::PlayUISfx(AudioKeys::GetSoldierVoiceKey(slot.Soldier()->Class));
    SoldierCamera->TweenCameraTransform(slot.CameraPivot->World(), way, [screen, soldierId] {
        if (screen == Screen::OnArrival) ui::ShowSoldier(soldierId);
    });
}

void SoldierSlotsNavigationController::Slots_SoldierSelected(SoldierSlot& slot) {
    if (!MilitaryBaseCameraManager::Instance()->HasArrived()) return;
    InitializeSwitcherForRoom(slot.Room);
    FocusOnSlot(slot, Way::Flight, Screen::AtOnce);
}

void SoldierSlotsNavigationController::Slots_SoldierStatusHasChanged(const model::Soldier& soldier) {
    const Handle<SoldierSlot> mat = FindSlotIn(RoomName::Gym, soldier.Id());
    const bool hasTrained = mat && soldier.State() != SoldierState::Training;
    StartRoutine(hasTrained && IsSeenInGym(*mat) ? LeaveGym(mat) : GoToAnotherRoom(soldier.Id()));
}

Handle<SoldierSlot> SoldierSlotsNavigationController::FindSlotIn(RoomName room, int soldierId) const {
    const auto places = Soldiers->GetSlotsInRoom(
        room, [soldierId](const SoldierSlot& slot) { return slot.Holds(soldierId); });
    return places.empty() ? nullptr : places.front();
}

/// Plays the effect of a finished training if the player sees the soldier, then moves him to another room. Waits until
/// all popups are closed.
Routine SoldierSlotsNavigationController::LeaveGym(Handle<SoldierSlot> mat) {
    constexpr double proudOfIt = 1.6;  // seconds until the effect has faded
    constexpr float turns = 0.25f;     // seconds
    const int soldierId = mat->Soldier()->Id;
    co_await Until([] { return !ui::IsAnyPopupOpen(); });
    const auto soldier = model::ThePlayer().Army.GetSoldier(soldierId);
    const bool trainsAgain = soldier && soldier->State() == SoldierState::Training;
    if (!mat->Holds(soldierId) || !mat->IsAtWork() || trainsAgain) co_return;
    const ui::Attention attention = ui::KeepAttention();
    const Connection dust = mat->SoldierRemoved.Connect([mat] { mat->ShowDustEffect(); });
    if (IsSeenInGym(*mat)) {
        AudioController::PlayUISfx(AudioKeys::UISfx::LevelUp);
        mat->StopTrainingAnimation();
        Tweens::Turn(*mat->Avatar(), RotationTowardsCamera(*mat->Avatar()), {.Time = turns});
        PlayGrowthEffect(*mat, "level_up");
        const auto places = Soldiers->KeepPlaces();
        co_await Seconds(proudOfIt);
    }
    co_await GoToAnotherRoom(soldierId);
}

/// Moves the soldier to the room for his state, after all running celebrations. Does nothing if UpdateSlots has already
/// moved him together with another soldier.
Routine SoldierSlotsNavigationController::GoToAnotherRoom(int soldierId) {
    co_await Until([this] { return !Soldiers->ArePlacesKept(); });
    const auto soldier = model::ThePlayer().Army.GetSoldier(soldierId);
    const Handle<SoldierSlot> place = soldier ? FindSlotIn(GetRoom(soldier->State()), soldierId) : nullptr;
    if (place && place->IsAtWork()) co_return;
    if (ui::IsSoldierScreenOpen() && currentSoldierId_ == soldierId) co_await FollowToAnotherRoom();
    else Soldiers->UpdateSlots();
}

/// Moves the soldier whose screen is open, and the camera with him, while the picture is dark. A healed soldier takes
/// off his bandages before, and celebrates in his new room.
Routine SoldierSlotsNavigationController::FollowToAnotherRoom() {
    constexpr double untilWell = 0.45, lightLasts = 2, gladToBeWell = 0.9;
    const ui::Attention hold = MilitaryBaseCameraManager::Instance()->Hold();
    auto places = Soldiers->KeepPlaces();
    const Handle<SoldierSlot> bed = FindSlotIn(RoomName::Hospital, *currentSoldierId_);
    const bool isWell = bool(bed);
    if (isWell) {
        Recovery.CreateAt({.Position = bed->SoldierPivot->World().Position})->DestroyAfter(lightLasts);
        AudioController::PlayUISfx(AudioKeys::UISfx::TacticResurrection);
        co_await Seconds(untilWell);
        if (bed) bed->TakeOffBandages();
        co_await Seconds(gladToBeWell);
    }
    SoldierCamera->FadeOut([this, isWell, hold, places = std::move(places)]() mutable {
        places.reset();
        nextWay_ = Way::Cut;
        Soldiers->UpdateSlots();
        SoldierCamera->FadeIn();
        const auto slot = Soldiers->GetSlotWithSoldier(*currentSoldierId_);
        if (isWell && slot) slot->PlaySoldierAnimation("levelUp");
    });
}

void SoldierSlotsNavigationController::Slots_Updated() {
    const Way way = std::exchange(nextWay_, Way::Flight);
    if (ui::IsSoldierScreenOpen() && currentSoldierId_) FocusOnSoldier(*currentSoldierId_, way);
}

}  // namespace kestrova::base
