#include "shop/screens/popup_ingame_time_rewards.h"

#include "configuration/document/shop_config.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "foundation/engine_log.h"
#include "model/player/player.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/play_time.h"
#include "ui/show/progress.h"
#include "ui/show/rewards.h"

namespace kestrova::shop {

REGISTER_COMPONENT(IngameTimeRewardView)
REGISTER_COMPONENT(PopupIngameTimeRewards)

using enum ui::TimeSpanStringFormat;

static model::IngameTimeTracking& Tracking() { return model::ThePlayer().IngameTimeTracking; }

static void Collect(const IngameTimeRewardView& view) {
    const IngameTimeReward reward = view.Reward();  // a copy: the call below updates the view
    Tracking().CollectIngameTimeReward(reward.Id);
    // Blocks input, since an answer to an earlier request could make the reward collectable again.
    ui::BlockInputUntilAnswer();
    using enum PlayerRewardComponent;
    ui::RewardCollectVisualizationSettings from;
    for (const auto component : {Gold, Cash, SkillPoints, SoldierExperience, VipSubscripton, Chests})
        from.push_back({.RewardComponent = component, .FxStartPosition = view.Object().World().Position});
    VisualizeCollect(reward.Reward, from);
}

void IngameTimeRewardView::Created() {
    Listen(Object().Get<Button>()->Click, [this] {
        if (canCollect_) Selected.Raise(*this);
    });
}

/// Shows the picture that the configuration names. If there is none, or this version lacks the sprite, the reward's own
/// picture stays.
static void ShowPicture(const IngameTimeReward& reward, Sprite& picture) {
    RunGuarded(
        [&] {
            const auto look = GameConfigProvider().GetIngameTimeRewardsVisualizationData({reward}).front();
            picture.Image = Ui::Get().Sprites.NameOr(look->IconName, picture.Image);
        },
        [] { return "rewards for playing"; });
}

void IngameTimeRewardView::Show(const IngameTimeReward& reward, bool isCollected, bool canCollect) {
    reward_ = reward;
    canCollect_ = canCollect;
    Header->Text = ToFormattedString(reward.TimeSpent, ShortTotalMinutesTimeComponent);
    const auto components = GetComponents(reward.Reward);
    Card->Show(components.size() > 1 ? GetComponent(reward.Reward, components[0]) : reward.Reward);
    ShowPicture(reward, *Card->Picture);
    CollectableHighlight->SetActive(canCollect);
    CollectSign->SetActive(canCollect);
    CollectedHighlight->SetActive(isCollected);
}

void IngameTimeRewardView::ShowProgress(float passed, bool isNext) {
    Way->Fill = passed;
    Header->Color = Color::Named(isNext ? "amber" : "cream");
    constexpr float nextSize = 1.1f;
    Card->Object().SetLocalScale(glm::vec3(isNext ? nextSize : 1));
}

void PopupIngameTimeRewards::Created() {
    Popup::Created();
    Listen(NextTimer->CountdownFinished, &PopupIngameTimeRewards::ShowRewards);
    Listen(InfoButton->Click, [this] { Turn(RewardsPage->IsActiveSelf()); });
}

void PopupIngameTimeRewards::Turn(bool isInfo) {
    RewardsPage->SetActive(!isInfo);
    InfoPage->SetActive(isInfo);
}

void PopupIngameTimeRewards::Show() {
    Popup::Show();
    Turn(false);
    whileShown_ = Tracking().RewardsUpdated.Connect([this] { ShowRewards(); });
    ShowRewards();
}

void PopupIngameTimeRewards::ShowRewards() {
    const model::IngameTimeTracking& tracking = Tracking();
    const TimeSpan remaining = tracking.NextRewardTimeRemaining();
    TimeSpan before;  // playing time of the previous reward
    bool isNextKnown = false;
    FillRows<IngameTimeRewardView>(
        *Rewards, Reward, tracking.PossibleRewards(),
        [&](IngameTimeRewardView& view, const IngameTimeReward& reward) {
            const bool isCollected = tracking.IsCollected(reward.Id),
                       canCollect = tracking.CanCollect(reward.Id);
            view.Show(reward, isCollected, canCollect);
            const bool isReached = isCollected || canCollect;
            const bool isNext = !isReached && !std::exchange(isNextKnown, true);
            const double way = (reward.TimeSpent - std::exchange(before, reward.TimeSpent)).TotalSeconds();
            view.ShowProgress(isReached ? 1 : isNext ? float(1 - remaining.TotalSeconds() / way) : 0, isNext);
        },
        [this](IngameTimeRewardView& view) { Listen(view.Selected, &Collect); });
    Next->SetActive(remaining > TimeSpan());
    if (remaining > TimeSpan())
        NextTimer->Show(std::make_shared<SimpleTimer>(SimpleTimer::Create(remaining)),
                        ShortCoupleTimeComponent);
}

}  // namespace kestrova::shop

void kestrova::ui::ShowIngameTimeRewardsPopup() { ShowPopup<shop::PopupIngameTimeRewards>(); }
