#pragma once

#include "ui/popups/popup_confirm.h"
#include "ui/rewards/reward_view.h"

namespace kestrova::ui {

/// A question that shows what a Yes brings.
class PopupConfirmActionForReward : public PopupConfirm {
    COMPONENT(PopupConfirmActionForReward, PopupConfirm)
    FIELD(Handle<RewardView>, Reward)

    void ShowExample() override;
};

}  // namespace kestrova::ui
