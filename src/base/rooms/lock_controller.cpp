#include "base/rooms/lock_controller.h"

#include "base/slots/player_soldier_slots_controller.h"
#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "model/features/feature_state_receiver.h"
#include "model/game_context.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/cameras/room_anchors.h"
#include "ui/controls/ui_event_button.h"
#include "ui/show/hints.h"
#include "ui/text/loc.h"

namespace kestrova::base {

using scene::MilitaryBaseCameraManager;

REGISTER_COMPONENT(LockController)
REGISTER_COMPONENT(LockButtonBehavior)

static const char* TitleKey(RoomName room) {
    return room == RoomName::Gym ? "Lobby_Room4" : room == RoomName::Hospital ? "Lobby_Room1" : "Lobby_Room3";
}

static bool IsLockableRoom(const scene::CameraAnchor& anchor) {
    using enum scene::MilitaryBaseCameraAnchorId;
    return anchor.Id == Gym || anchor.Id == Hospital || anchor.Id == Warehouse;
}

std::string LockController::PreferenceKey() const {
    return model::AuthorizedPlayerPrefs::Key(Format(Constants::Common::IS_ROOM_UNLOCKED_KEY, EnumName(Room)));
}

void LockController::Created() {
    const auto* const player = GameContext::Find<model::Player>();
    isUnlocked_ = !player || Platform::Get().Preferences->GetBool(PreferenceKey()) ||
                  model::FeatureStateReceiver().GetLockableRoomsState() == model::FeatureState::Available;
    if (isUnlocked_) Object().SetActive(false);
}

void LockController::Enabled() {
    if (isUnlocked_) return;
    auto& player = model::ThePlayer();
    const auto moveIn = [this](const model::Soldier& soldier) {
        if (GetRoom(soldier.State()) == Room) Unlock();
    };
    ListenWhileEnabled(player.Army.SoldierStatusChanged,
                       [moveIn](const model::Soldier& soldier, SoldierState) { moveIn(soldier); });
    // A new soldier may live in this room. If it stayed locked, he would stand behind the shutter.
    ListenWhileEnabled(player.Army.SoldierRecruited, moveIn);
    ListenWhileEnabled(player.MilitaryBase.GetRoom(Room).Upgraded, &LockController::Unlock);
    ListenWhileEnabled(
        MilitaryBaseCameraManager::Instance()->NavigationStarted,
        [this](const scene::CameraAnchor& target) { Marker->SetActive(!IsLockableRoom(target)); });
}

void LockController::FirstFrame() {
    const auto isHere = [this](const auto& soldier) { return GetRoom(soldier->State()) == Room; };
    if (!isUnlocked_ && std::ranges::any_of(model::ThePlayer().Army.Soldiers(), isHere)) Unlock();
}

void LockController::Unlock() {
    isUnlocked_ = true;
    Platform::Get().Preferences->SetBool(PreferenceKey(), true);
    Object().SetActive(false);
    Unlocked.Raise();
}

void LockButtonBehavior::Created() {
    locks_ = Engine::Get().FindAll<LockController>(Inactive::Included);
    Listen(Panel->Click, [] { ui::ShowHint("Lock_Standart_Hint"); });
}

void LockButtonBehavior::Enabled() {
    const auto cameras = MilitaryBaseCameraManager::Instance();
    if (!cameras) return Panel->Object().SetActive(false);
    ListenWhileEnabled(cameras->CameraAnchored, &LockButtonBehavior::ShowIfNeeded);
    for (const auto& each : locks_) ListenWhileEnabled(each->Unlocked, &LockButtonBehavior::ShowIfNeeded);
    ShowIfNeeded();
}

void LockButtonBehavior::ShowIfNeeded() const {
    const Handle<scene::CameraAnchor> here = MilitaryBaseCameraManager::Instance()->CurrentAnchor();
    const auto isHere = [&](const auto& each) {
        return each->IsLocked() && each->Room == scene::ToRoomName(here->Id);
    };
    const auto lock =
        here && scene::IsRoomAnchor(here->Id) ? std::ranges::find_if(locks_, isHere) : locks_.end();
    Panel->Object().SetActive(lock != locks_.end());
    if (lock != locks_.end()) Caption->Text = ui::Loc::GetTranslation("Rooms", TitleKey((*lock)->Room));
}

}  // namespace kestrova::base
