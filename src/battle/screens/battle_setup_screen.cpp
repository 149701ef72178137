#include "battle/screens/battle_setup_screen.h"

#include "analytics/analytic_events.h"
#include "battle/battle_location.h"
#include "battle/field/battle_visualizer.h"
#include "engine/templates/register_component.h"
#include "model/features/feature_state_receiver.h"
#include "model/lost_request.h"
#include "model/player/player.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/dialogs.h"
#include "ui/show/friends.h"
#include "ui/show/hints.h"
#include "ui/show/payment.h"
#include "ui/show/progress.h"
#include "ui/show/shop.h"
#include "ui/show/videos.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleSetupScreen)

using enum BattlePreparationMode;
using model::FeatureState;

namespace {

struct ConsumableOfMode {
    BattleConsumableName Name;
    const char *Title, *UnavailableHint;
    AnalyticLogger::CoinsSpentReason Spent;
    AnalyticLogger::CurrencySourceItemId Item;
};
ConsumableOfMode ConsumableOf(BattlePreparationMode mode) {
    using Spent = AnalyticLogger::CoinsSpentReason;
    using Item = AnalyticLogger::CurrencySourceItemId;
    switch (mode) {
        case AirStrike:
            return {BattleConsumableName::AirStrike, "AirStrikes", "Hint25", Spent::AirStrikeRefresh,
                    Item::AirStrikeRefresh};
        case Reanimation:
            return {BattleConsumableName::Resurrection, "ReanimationUnits", "Hint24",
                    Spent::ReanimationRefresh, Item::ReanimationRefresh};
        case Healing:
            return {BattleConsumableName::Healing, "AidKits", "Hint23", Spent::HealingRefresh,
                    Item::HealingRefresh};
        default:
            throw ArgumentError(Format("There is no consumable for a battle preparation mode {0}", mode));
    }
}

PreparationModes& Modes() { return *PreparationModes::Instance(); }
using model::ThePlayer;
std::string Text(const char* group, const char* key) { return ui::Loc::GetTranslation(group, key); }

}  // namespace

void BattleSetupScreen::Created() {
    MenuScreen::Created();
    Listen(FightButton->Click, &BattleSetupScreen::Fight);
    Listen(BackButton->Click, &BattleSetupScreen::Back);
    Listen(FriendsHelpButton->Click, [] {
        if (Modes().IsActive()) ui::ShowFriendsHelp();
    });
    for (const auto& each : Root->GetAllBelow<BattleSetupButton>(Inactive::Included))
        Listen(each->Tapped, &BattleSetupScreen::Choose);
    CallEvery(1, [this] {  // the next video may have been loaded
        if (IsActive() && Modes().IsActive()) ShowState();
    });
}

void BattleSetupScreen::Show() {
    MenuScreen::Show();
    battle_ = BattleVisualizer::Instance()->CurrentBattle();
    wave_ = battle_->PlayerSquad().ConsumableValueChanged.Connect([this] { ShowState(); });
    wave_ += Modes().ModeSwitched.Connect([this] { ShowState(); });
    const bool hasWaves = battle_->WavesCount() > 1;
    Waves->Object().SetActive(hasWaves);
    if (hasWaves) Waves->Initialize(battle_->WavesCount(), battle_->CurrentWave());
    OpponentName->Text = battle_->OpponentSquad().Name;
    BeginPreparation();
}

bool BattleSetupScreen::CanLeaveBattle() {
    return model::FeatureStateReceiver().GetBackToHomeState() == FeatureState::Available;
}

void BattleSetupScreen::BeginPreparation() {
    Root->SetActive(true);
    const auto timer = battle_->Preparation()->Timer();
    if (timer) Timer->Show(timer, ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
    else Timer->Hide();
    Modes().Begin(battle_);
    ShowState();  // Begin calls it only if the first mode is available
}

void BattleSetupScreen::Hide() {
    Modes().End();
    Timer->Hide();
    wave_ = {};
    missingGold_ = {};
    MenuScreen::Hide();
}

void BattleSetupScreen::ShowState() {
    Tip->Text = Modes().Tip();
    Tip->Object().Parent()->SetActive(!Tip->Text.empty());  // no tip without a mode
    BackButton->Object().SetActive(CanLeaveBattle());
    const bool hasAidKits =
        model::FeatureStateReceiver().GetFirstAidKitInBattleState() == FeatureState::Available;
    for (const auto& each : Root->GetAllBelow<BattleSetupButton>(Inactive::Included)) {
        each->Highlight->Object().SetActive(each->Mode == Modes().CurrentMode());
        each->Object().SetActive(Modes().IsModeAvailable(each->Mode));
        if (each->Mode == AttackSettings) continue;  // this mode uses no consumable
        const BattlePreparationConsumableAction& supplies =
            battle_->PlayerSquad().Consumable(ConsumableOf(each->Mode).Name);
        if (supplies.Stock.MaxCount == 0 || (each->Mode == Healing && !hasAidKits))
            each->Object().SetActive(false);
        each->Show(supplies, SupplyFor(each->Mode));
    }
    FriendsHelpButton->Object().SetActive(CanFriendsHelp());
}

bool BattleSetupScreen::CanFriendsHelp() const {
    // There is no player in the game's opening battle, which takes place before the login.
    const auto* const player = GameContext::Find<model::Player>();
    return player && player->IsLoggedIn() && Modes().IsModeAvailable(FriendHelp) &&
           battle_->Settings().BattleType != BattleType::DailyBossMission &&
           model::FeatureStateReceiver().GetFriendsHelpState() == FeatureState::Available &&
           battle_->PlayerSquad().Consumable(BattleConsumableName::FriendsSoldiersHelp).CanConsume() &&
           !player->SocialConnections.GetAvailableNetworks().empty();
}

/// How the player can enter the mode. It is free while an air strike is placed, because he can move or cancel the
/// strike. It is also free for the current mode, because the button then leaves it.
Supply BattleSetupScreen::SupplyFor(BattlePreparationMode mode) const {
    const BattleSquad& squad = battle_->PlayerSquad();
    const bool isStrikeSet = mode == AirStrike && squad.AirStrikeTarget();
    const bool isOn = mode == Modes().CurrentMode();
    if (isStrikeSet || isOn) return Supply::InStock;
    const Supply supply = SupplyOf(squad.Consumable(ConsumableOf(mode).Name));
    const bool isOffered = supply == Supply::ForMoney || supply == Supply::ForVideo;
    return isOffered && HintIfNeedless(mode, *battle_->Preparation()) ? Supply::Needless : supply;
}

/// Called for a tap on a mode's button. A tap on the current mode returns to AttackSettings.
void BattleSetupScreen::Choose(BattlePreparationMode mode) {
    if (!Modes().IsActive()) return;
    missingGold_ = {};
    if (mode == AttackSettings || mode == Modes().CurrentMode()) return Modes().SwitchToMode(AttackSettings);
    const ConsumableOfMode what = ConsumableOf(mode);
    switch (SupplyFor(mode)) {
        case Supply::InStock: return Modes().SwitchToMode(mode);
        case Supply::ForMoney: return OfferRefill(mode);
        case Supply::ForVideo: return WatchVideo(what.Name);
        case Supply::Needless: return ui::ShowHint(HintIfNeedless(mode, *battle_->Preparation()));
        case Supply::UsedUp: ui::ShowHint(what.UnavailableHint, "red");
    }
}

void BattleSetupScreen::OfferRefill(BattlePreparationMode mode) {
    const ConsumableOfMode what = ConsumableOf(mode);
    const Price price = Price::FromMoney(battle_->PlayerSquad().Consumable(what.Name).RefillPrice);
    const std::string message = ui::Loc::GetFormattedTranslation("PopupConfirm", "RefillConsumableMessage",
                                                                 Text("Battle", what.Title), price.Formatted);
    ui::TryShowOverPriceConfirmationDialog(
        {.Title = Text("PopupConfirm", "RefillConsumableTitle"), .Message = message}, price,
        [this, mode](ui::DialogResult result) {
            if (result == ui::DialogResult::Yes) PayRefill(mode);
        });
}

/// Buys the refill. Without enough gold it offers to buy gold, then continues by itself.
void BattleSetupScreen::PayRefill(BattlePreparationMode mode) {
    const Price price =
        Price::FromMoney(battle_->PlayerSquad().Consumable(ConsumableOf(mode).Name).RefillPrice);
    if (ui::CanPay(price)) return RefillConsumable(mode);
    missingGold_ = ThePlayer().Resources.MoneyUpdated.Connect([this, mode, price] {
        if (!ui::CanPay(price)) return;
        CallAfter(0, [this, mode] {
            if (std::exchange(missingGold_, {}) && Modes().IsActive()) RefillConsumable(mode);
        });
    });
    ui::ShowCannotCoverPriceDialog(price);
}

void BattleSetupScreen::RefillConsumable(BattlePreparationMode mode) {
    const ConsumableOfMode what = ConsumableOf(mode);
    const Money money = battle_->PlayerSquad().Consumable(what.Name).RefillPrice;
    const model::Pending order = battle_->Preparation()->Refill(what.Name);
    if (!order) return;
    AnalyticLogger::LogInBattleSkillRefresh(EnumName(mode));
    ThePlayer().Resources.PayPrice(Price::FromMoney(money), order);
    AnalyticLogger::LogCoinsSpent(what.Spent, money.Real);
    AnalyticLogger::LogHardCurrency(EnumName(what.Item), -money.Real,
                                    AnalyticLogger::CurrencySourceCategory::Refresh,
                                    AnalyticLogger::Screen::Battle);
    Modes().SwitchToMode(mode);
}

void BattleSetupScreen::WatchVideo(BattleConsumableName name) {
    const ui::Waiting running = ui::BlockInput();
    video_ = running;
    ui::ShowRewardVideo(AdPlacement::InBattleConsumable, {int(name)},
                        [battle = battle_, name, running](bool isRewarded) {
                            // True if a login meanwhile has already brought the reward.
                            const bool isTold = battle->PlayerSquad().Consumable(name).CanConsume();
                            if (isRewarded && !isTold) battle->Preparation()->AddOneBattleConsumable(name);
                        });
}

/// Hides the controls and starts the wave as soon as all requests are answered and all soldiers stand on their cells.
/// If the player is watching a video for a consumable, the wave waits for its reward.
void BattleSetupScreen::Fight() {
    if (!IsActive() || !Root->IsActiveSelf()) return;
    ui::PopupManager::HideActivePopups();  // a popup would cover the fight
    Modes().End();
    missingGold_ = {};
    Root->SetActive(false);
    StartRoutine([this, walking = ui::BlockInput()]() -> Routine {
        co_await Until([this] {
            return video_.expired() && !model::IsAnyRequestPending() &&
                   !BattleVisualizer::Instance()->IsSoldiersArrangementInProgress();
        });
        if (Root->IsActiveSelf()) co_return;  // a login meanwhile has restarted the preparation
        BattleVisualizer::Instance()->ContinueBattle();
        ui::BlockInputUntilAnswer();
    });
}

void BattleSetupScreen::Back() {
    if (!Root->IsActiveSelf()) return;  // the wave is starting: the server would refuse to end the battle
    const auto leave = [] { GameContext::Get<BattleLocation>().LeaveBattle(); };
    const BattleType type = battle_->Settings().BattleType;
    const bool isWeakening =
        type == BattleType::CampaignMission && model::ThePlayer().Campaign.IsOnFirstDay();
    const char* const message = isWeakening                         ? "LeaveCampaignMessage"
                                : type == BattleType::LadderMission ? "LeaveLeagueMessage"
                                                                    : "LeaveBattleMessage";
    ui::ShowOptions(Text("PopupConfirm", "LeaveBattleTitle"), Text("PopupConfirm", message),
                    {.Shorthand = Text("PopupConfirm", "NoButton"), .Button = "button_grey"},
                    {.Shorthand = Text("PopupConfirm", "YesButton"), .Action = leave, .Button = "button_red"},
                    {}, "WhiteFlagSign");
}

}  // namespace kestrova::battle
