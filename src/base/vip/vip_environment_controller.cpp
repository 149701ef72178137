#include "base/vip/vip_environment_controller.h"

#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"

namespace kestrova::base {

REGISTER_COMPONENT(VipEnvironmentController)

void VipEnvironmentController::FirstFrame() {
    player_ = GameContext::Find<model::Player>();
    isOn_ = player_ && player_->VipSubscription().IsActive();
    if (!player_) return;
    if (isOn_)
        for (const auto& each : Things) each->Show();
    ShowTrainers(NeededTrainers());
    Listen(player_->Army.SoldierStatusChanged, [this] { ShowTrainers(NeededTrainers()); });
}

void VipEnvironmentController::Frame() {
    if (!player_ || isOn_ == player_->VipSubscription().IsActive()) return;
    isOn_ = !isOn_;
    if (!isOn_) {
        for (const auto& each : Things) each->Hide();
        return ShowTrainers(NeededTrainers());
    }
    for (const auto* all : {&Things, &Trainers})
        for (const auto& each : *all)
            if (!each->Object().IsActiveSelf()) each->Appear();
}

/// Whoever began to train while there was more room may finish.
int VipEnvironmentController::NeededTrainers() const {
    if (isOn_) return int(Trainers.size());
    const int training = int(std::ranges::count_if(player_->Army.Soldiers(), [](const auto& soldier) {
        return soldier->State() == SoldierState::Training;
    }));
    return training - player_->MilitaryBase.GetCapacity(RoomName::Gym);
}

void VipEnvironmentController::ShowTrainers(int count) const {
    for (int i = 0; i < int(Trainers.size()); ++i) Trainers[std::size_t(i)]->Object().SetActive(i < count);
}

}  // namespace kestrova::base
