#pragma once

#include "ui/popups/popup_confirm.h"
#include "ui/rewards/reward_view.h"

namespace kestrova::ui {

/// Asks the player to confirm an action, and shows the reward for it.
class PopupConfirmActionForReward : public PopupConfirm {
    COMPONENT(PopupConfirmActionForReward, PopupConfirm)
    FIELD(Handle<RewardView>, Reward)

    void ShowExample() override;
};

}  // namespace kestrova::ui
