#include "base/rooms/gym_note.h"

#include "base/rooms/lock_controller.h"
#include "base/slots/player_soldier_slots_controller.h"
#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/show/soldiers.h"

namespace kestrova::base {

REGISTER_COMPONENT(GymNote)

void GymNote::Created() {
    Listen(TrainButton->Click, &ui::ShowSoldiersToTrain);
    for (const auto& each : Engine::Get().FindAll<LockController>(Inactive::Included))
        if (each->Room == RoomName::Gym) lock_ = each;
}

void GymNote::Enabled() {
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    const auto soldiers = PlayerSoldierSlotsController::Instance();
    if (!cameras || !soldiers || !GameContext::Find<model::Player>()) return View->SetActive(false);
    ListenWhileEnabled(cameras->CameraAnchored, &GymNote::ShowIfNeeded);
    ListenWhileEnabled(soldiers->SlotsUpdated, &GymNote::ShowIfNeeded);
    ShowIfNeeded();
}

void GymNote::ShowIfNeeded() const {
    // Looks at the slots, not at the soldiers' states: a soldier stays for a moment when he has finished his training.
    const bool isEmpty = PlayerSoldierSlotsController::Instance()
                             ->GetSlotsInRoom(RoomName::Gym, [](const auto& slot) { return !slot.IsEmpty(); })
                             .empty();
    View->SetActive(
        scene::MilitaryBaseCameraManager::Instance()->IsAt(scene::MilitaryBaseCameraAnchorId::Gym) &&
        !(lock_ && lock_->IsLocked()) && isEmpty && ui::HasSoldiersToTrain());
}

}  // namespace kestrova::base
