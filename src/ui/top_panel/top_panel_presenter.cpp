#include "ui/top_panel/top_panel_presenter.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "foundation/text_utils.h"
#include "model/features/feature_state_receiver.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/motion/ui_transition.h"
#include "ui/screens/current_place.h"
#include "ui/show/leaderboards.h"
#include "ui/show/settings.h"
#include "ui/show/shop.h"
#include "ui/text/time_format.h"

namespace kestrova::ui {

REGISTER_COMPONENT(TopPanelPresenter)

void TopPanelPresenter::Created() {
    isVisible_ = View->IsActiveSelf();
    const auto offer = [this](const Handle<ResourceIndicator>& indicator, ResourceType type) {
        Listen(indicator->AddButton->Click, [this, type] { ResourceButtonTap.Raise(type); });
    };
    offer(Gold, ResourceType::Gold);
    offer(Cash, ResourceType::Cash);
    offer(Stars, ResourceType::SkillPoints);
    offer(Experience, ResourceType::SoldierXP);
    Listen(ResourceButtonTap, [](ResourceType wanted) { ShowShop(wanted); });
    Listen(SettingsButton->Click, ShowSettings);
    Listen(PlayerInfoButton->Click, [this] {
        if (IsInMilitaryBase()) PlayerInfoButtonTap.Raise();
    });
    Listen(PlayerInfoButtonTap, ShowLeaderboards);
    // Hide the bar completely: its background also covers the screen's notches, and would stay visible.
    Listen(Object().Get<UITransition>()->Hidden, [this] { View->SetActive(false); });
    player_ = GameContext::Find<model::Player>();
    if (player_) ListenTo(*player_);
}

void TopPanelPresenter::ListenTo(model::Player& player) {
    using enum ResourceIndicator::Effects;
    Listen(player.Resources.MoneyUpdated, [this] { ShowMoney(Played); });
    Listen(player.Resources.SkillPointsUpdated,
           [this] { Stars->SetValue(player_->Resources.SkillPoints(), Played); });
    Listen(player.Resources.SoldierExperienceUpdated,
           [this] { Experience->SetValue(player_->Resources.SoldierExperience(), Played); });
    Listen(player.GameRatingUpdated, &TopPanelPresenter::ShowStatus);
    Listen(player.Name.Changed, &TopPanelPresenter::ShowStatus);
    Listen(player.VipSubscriptionChanged, &TopPanelPresenter::ShowVipBadge);
    Listen(player.Army.SoldierRecruited, [this] { SetEnableInput(true); });
    Listen(player.Authorization.LoginSucceeded, &TopPanelPresenter::ShowEverything);
}

void TopPanelPresenter::Enabled() { PlayerInfoButton->IsInteractable = AreLeaderboardsAvailable(); }

void TopPanelPresenter::FirstFrame() {
    if (player_) ShowEverything();
}

void TopPanelPresenter::SetVisible(bool isVisible) { Move(isVisible, Pace::AtOnce); }

void TopPanelPresenter::SlideIfThere(bool isVisible) {
    if (const Handle<TopPanelPresenter> panel = Instance()) panel->Move(isVisible, Pace::Sliding);
}

void TopPanelPresenter::Move(bool isVisible, Pace pace) {
    isVisible_ = isVisible;
    UITransition& view = *Object().Get<UITransition>();
    if (!isVisible) return view.Hide(pace == Pace::AtOnce);
    View->SetActive(true);
    view.Show(pace == Pace::AtOnce);
}

void TopPanelPresenter::SetEnableInput(bool isEnabled) {
    for (const Handle<Button>& each : Object().GetAllBelow<Button>(Inactive::Included))
        each->IsInteractable = isEnabled;
    PlayerInfoButton->IsInteractable = isEnabled && AreLeaderboardsAvailable();
}

/// Leaderboards are also unavailable for an army without soldiers, because it has no position in them yet.
bool TopPanelPresenter::AreLeaderboardsAvailable() const {
    return player_ && !player_->Army.IsEmpty() && IsInMilitaryBase() &&
           model::FeatureStateReceiver().GetLeaderboardsState() == model::FeatureState::Available;
}

void TopPanelPresenter::ShowEverything() {
    using enum ResourceIndicator::Effects;
    ShowMoney(None);
    Stars->SetValue(player_->Resources.SkillPoints(), None);
    Experience->SetValue(player_->Resources.SoldierExperience(), None);
    ShowStatus();
    ShowVipBadge();
}

void TopPanelPresenter::ShowMoney(ResourceIndicator::Effects effects) {
    Gold->SetValue(player_->Resources.Money().Real, effects);
    Cash->SetValue(player_->Resources.Money().Virtual, effects);
}

void TopPanelPresenter::ShowStatus() {
    ArmyName->Text = player_->Name.Value();
    Rating->Text = InGroupsOfThree(player_->GameRating());
    RankIcon->Image = Ui::Get().Sprites.NameOr(EnumName(player_->Rank()), EnumName(PlayerRank::Private));
}

void TopPanelPresenter::ShowVipBadge() {
    constexpr TimeSpan oneDay = TimeSpan::Days(1);
    const model::VipSubscription& vip = player_->VipSubscription();
    const bool isLong = vip.TimeRemaining() > oneDay;
    NormalPlayerBadge->SetActive(!vip.IsActive());
    VipPlayerBadge->SetActive(vip.IsActive() && isLong);
    VipOneDayLeftPlayerBadge->SetActive(vip.IsActive() && !isLong);
    VipOneDayLeftLabel->Text =
        ToFormattedString(oneDay, TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed);
}

}  // namespace kestrova::ui
