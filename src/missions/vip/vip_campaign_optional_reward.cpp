#include "missions/vip/vip_campaign_optional_reward.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "model/game_context.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "ui/show/dialogs.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

REGISTER_COMPONENT(VipCampaignOptionalRewardView)
REGISTER_COMPONENT(VipCampaignOptionalRewardInteractiveView)

using ui::Loc::GetTranslation;

namespace {

/// The time that is left today to keep the bonus. Asks for the current campaign each time, because each new profile
/// replaces the VipCampaign objects.
struct BonusCountdown : ITimer {
    TimeSpan TimeRemaining() const override {
        const model::VipCampaign* campaign = TheVipCampaignChain().CurrentCampaign();
        return campaign ? campaign->GetTimeBonusRewardStaysAvailable() : TimeSpan();
    }
};

std::string SeenLossKey() {
    return model::AuthorizedPlayerPrefs::Key(
        Constants::PlayerPrefsKeys::IS_VIP_CAMPAIGN_OPTIONAL_REWARD_HIDDEN);
}

const char* TextOf(VipBonusState state) {
    switch (state) {
        case VipBonusState::Hidden: return "";
        case VipBonusState::NotStarted: return "CampaignNotStartedOptionalRewardViewText";
        case VipBonusState::Waiting: return "WaitingMIssionsOptionalRewardViewText";
        case VipBonusState::Expiring: return "ExpirationOptionalRewardViewText";
        case VipBonusState::Earned: return "EarnedOptionalRewardViewText";
        case VipBonusState::Lost: return "LostOptionalRewardViewText";
    }
    return "";
}

}  // namespace

void VipCampaignOptionalRewardView::Show(const model::VipCampaign& campaign) {
    const TimeSpan duration =
        configuration::GameConfigProvider().GetVipSudscriptionDuration(campaign.BonusVipSubscriptionId);
    VipDuration->Text =
        "+" + ui::ToFormattedString(duration, ui::TimeSpanStringFormat::ShortSingleTimeComponent);
    MissionsProgress->Text =
        Format("{0}/[ffbc00]{1}[-]", campaign.CompletedStagesCount(), campaign.Stages.size());
}

void VipCampaignOptionalRewardInteractiveView::Created() {
    Appearance->HideImmediately();
    Listen(Touch->Click, &VipCampaignOptionalRewardInteractiveView::Explain);
    Listen(Timer->CountdownFinished, [this] {
        if (const model::VipCampaign* campaign = TheVipCampaignChain().CurrentCampaign()) Show(*campaign);
    });
}

void VipCampaignOptionalRewardInteractiveView::Show(const model::VipCampaign& campaign) {
    const bool isLossKnown = Platform::Get().Preferences->GetBool(SeenLossKey());
    const bool isCurrent = &campaign == TheVipCampaignChain().CurrentCampaign();
    const bool hasBonus = !campaign.BonusVipSubscriptionId.empty();
    state_ = isCurrent && hasBonus ? GetBonusState(campaign, isLossKnown) : VipBonusState::Hidden;
    Touch->IsInteractable = state_ != VipBonusState::Hidden;
    if (state_ == VipBonusState::Hidden) return Appearance->Hide(false);
    if (isLossKnown) Platform::Get().Preferences->SetBool(SeenLossKey(), false);
    ShowState(campaign, state_);
    Appearance->Show(false);
}

void VipCampaignOptionalRewardInteractiveView::ShowState(const model::VipCampaign& campaign,
                                                         VipBonusState state) {
    Reward->Show(campaign);
    RewardStatus->Text = GetTranslation("VipCampaign", TextOf(state));
    RewardStatus->Color = Color::Named(state == VipBonusState::Lost ? "red" : "paper");
    Countdown->SetActive(state == VipBonusState::Expiring);
    if (state == VipBonusState::Expiring)
        Timer->Show(std::make_shared<BonusCountdown>(), ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
}

void VipCampaignOptionalRewardInteractiveView::Explain() {
    const bool isLost = state_ == VipBonusState::Lost;
    ui::ShowMessage(GetTranslation("VipCampaign", "OptionalRewardReceiveConditionPopupTitle"),
                    GetTranslation("VipCampaign", isLost ? "OptionalRewardLostPopupMessage"
                                                         : "OptionalRewardAvailablePopupMessage"),
                    "VipPlate");
    if (!isLost) return;
    Platform::Get().Preferences->SetBool(SeenLossKey(), true);
    Touch->IsInteractable = false;
    Appearance->Hide(false);
}

}  // namespace kestrova::missions
