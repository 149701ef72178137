#include "base/rooms/gym_note.h"

#include "base/rooms/lock_controller.h"
#include "engine/templates/register_component.h"
#include "model/features/feature_state_receiver.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/show/soldiers.h"

namespace kestrova::base {

REGISTER_COMPONENT(GymNote)

void GymNote::Created() { Listen(TrainButton->Click, &ui::ShowSoldiersToTrain); }

void GymNote::Enabled() {
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    auto* const player = GameContext::Find<model::Player>();
    if (!cameras || !player) return View->SetActive(false);
    ListenWhileEnabled(cameras->CameraAnchored, &GymNote::ShowIfNeeded);
    ListenWhileEnabled(player->Army.SoldierStatusChanged, &GymNote::ShowIfNeeded);
    ShowIfNeeded();
}

void GymNote::ShowIfNeeded() const {
    const auto isTraining = [](const auto& soldier) { return soldier->State() == SoldierState::Training; };
    const auto& soldiers = model::ThePlayer().Army.Soldiers();
    const auto locks = Engine::Get().FindAll<LockController>();  // open ones are inactive
    const bool isLocked =
        std::ranges::any_of(locks, [](const auto& each) { return each->Room == RoomName::Gym; });
    View->SetActive(
        scene::MilitaryBaseCameraManager::Instance()->IsAt(scene::MilitaryBaseCameraAnchorId::Gym) &&
        !isLocked && !soldiers.empty() && std::ranges::none_of(soldiers, isTraining) &&
        model::FeatureStateReceiver().GetTrainingState() == model::FeatureState::Available);
}

}  // namespace kestrova::base
