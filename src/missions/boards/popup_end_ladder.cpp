#include "missions/boards/popup_end_ladder.h"

#include "engine/templates/register_component.h"
#include "foundation/game/reward_utils.h"
#include "missions/boards/ladder_rows.h"
#include "model/player/player.h"
#include "ui/controls/caption.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/missions.h"
#include "ui/show/rewards.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

REGISTER_COMPONENT(PopupEndLadder)

void PopupEndLadder::Created() {
    Popup::Created();
    Listen(CollectButton->Click, &PopupEndLadder::Collect);
}

void PopupEndLadder::Setup(int position, int awardedGroupIndex, const PlayerReward& reward,
                           std::function<bool()> onCollect) {
    const model::Player& player = model::ThePlayer();
    reward_ = reward;
    reward_.Money.Real = player.RevenueMultiplier.MultiplyGold(reward.Money.Real);
    onCollect_ = std::move(onCollect);
    ArmyNameLabel->Text = player.Name.Value();
    ResultLabel->Text =
        Format("{0} {1}", ui::Loc::GetTranslation("MilitaryBase", "PopupEndLadderResultText"), position);
    ShowMedal(*ResultIcon, awardedGroupIndex);
    const bool isRewarded = !IsEmpty(reward_);
    Triumph->SetActive(isRewarded);
    Consolation->SetActive(!isRewarded);
    Show();
    ui::CaptionOf(*CollectButton).Text =
        isRewarded ? ui::Loc::GetTranslation("MilitaryBase", "CollectReward")
                   : ui::Loc::GetTranslation("PopupConfirm", "DefaultConfirmButton");
    Reward->Show(reward_, {.IsAnimated = true});
}

void PopupEndLadder::Collect() {
    if (const auto collect = std::exchange(onCollect_, nullptr); collect && collect())
        ui::VisualizeCollect(reward_, Reward->GetRewardCollectVisualizationSettings());
    Hide();
}

void PopupEndLadder::ShowExample() {
    PlayerReward reward{.SkillPoints = 100, .SoldierXP = 300};
    reward.Money.Real = 60;
    Setup(2, 1, reward, {});
}

}  // namespace kestrova::missions

void kestrova::ui::ShowLadderResult(int position, int awardedGroupIndex, const PlayerReward& reward,
                                    std::function<bool()> onCollect) {
    const auto popup = PopupManager::GetPopup<missions::PopupEndLadder>();
    popup->Setup(position, awardedGroupIndex, reward, std::move(onCollect));
}
