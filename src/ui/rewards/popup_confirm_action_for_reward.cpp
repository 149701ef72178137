#include "ui/rewards/popup_confirm_action_for_reward.h"

#include "engine/templates/register_component.h"
#include "ui/popups/popup_manager.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PopupConfirmActionForReward)

void PopupConfirmActionForReward::ShowExample() {
    PopupConfirm::ShowExample();
    Reward->Show({.Money = {.Real = 20, .Virtual = 15'000}, .SkillPoints = 30});
}

void ShowActionConfirmationForRewardDialog(const Question& question, const PlayerReward& reward,
                                           Answer onClose) {
    const Handle<PopupConfirmActionForReward> popup = PopupManager::GetPopup<PopupConfirmActionForReward>();
    if (!popup) return;
    popup->Setup(question, std::move(onClose));
    popup->Show();
    popup->Reward->Show(reward);
}

}  // namespace kestrova::ui
