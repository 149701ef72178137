#include "ui/rewards/vip_subscription_reward_view.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::ui {

REGISTER_COMPONENT(VipSubscriptionRewardView)

void VipSubscriptionRewardView::SetVipSubscriptionReward(
    const std::optional<std::string>& vipSubscriptionId) {
    vipSubscriptionId_ = vipSubscriptionId.value_or("");
    Object().SetActive(!vipSubscriptionId_.empty());
}

void VipSubscriptionRewardView::Pressed(Pointer&, bool isDown) {
    if (isDown) {
        if (InteractionAnimation) InteractionAnimation->Play();
        return;
    }
    AudioController::PlayUISfx(AudioKeys::UISfx::ButtonClick);
    const TimeSpan duration = GameConfigProvider().GetVipSudscriptionDuration(vipSubscriptionId_);
    UIHintController::ShowHint(Loc::GetFormattedTranslation(
        "Hints", "VIPSubscriptionReward",
        ToFormattedString(duration, TimeSpanStringFormat::LongSingleTimeComponent)));
}

}  // namespace kestrova::ui
