#include "base/recruitment/recruitment_field_screen.h"

#include "base/recruitment/popup_rare_recruit_warning.h"
#include "base/recruitment/recruit_plate.h"
#include "base/recruitment/soldier_recruitment_controller.h"
#include "configuration/document/base_config.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/asset_names.h"
#include "foundation/constants.h"
#include "model/features/feature_state_receiver.h"
#include "model/game_context.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "ui/controls/price_view.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/dialogs.h"
#include "ui/show/payment.h"
#include "ui/show/places.h"
#include "ui/show/progress.h"
#include "ui/show/videos.h"
#include "ui/text/chances.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

#include <map>

namespace kestrova::base {

REGISTER_COMPONENT(RecruitmentFieldScreen)

/// Whether the player can request other recruits.
static bool CanCallOtherRecruits(const model::Player& player) {
    return !player.Army.IsEmpty() &&
           model::FeatureStateReceiver().GetRecruitsRerollState() == model::FeatureState::Available &&
           GameConfigProvider().IsRerollRecruitsFunctionallityUnlocked(player.Campaign.CurrentMissionId());
}

/// The chances of what a new recruit can be: a soldier of each grade, or a hero.
static std::string DescribeChances(const model::Player& player, RookiesGenerationType type) {
    const GameConfigProvider rules;
    const int best = std::max(1, player.Army.GetMaxSoldierLevel());
    const int last = rules.RecruitingFieldConfig().RookiesLimit - 1;
    const bool hasAllHeroes = player.Army.SuperstarsCount() == int(GetLegendarySoldierClasses().size());
    const double hero =
        hasAllHeroes ? 0 : rules.GetHeroRecruitChance(type, player.Campaign.CurrentMissionId());
    std::map<SoldierGrade, double> weights;
    for (int place = 0; place <= last; ++place)
        for (const bool isBetter : {false, true}) {
            const configuration::RecruitRange range = rules.GetRecruitRange(type, best, place == 0, isBetter);
            const double chance =
                (isBetter ? range.BetterChance : 1 - range.BetterChance) * (place == last ? 1 - hero : 1);
            for (int level = range.LowestLevel; level <= range.HighestLevel; ++level)
                weights[rules.GetGradeForLevel(level, range.Grade)] +=
                    chance / (range.HighestLevel - range.LowestLevel + 1);
        }
    return ui::DescribeChances(weights, hero);
}

void RecruitmentFieldScreen::Created() {
    MenuScreen::Created();
    player_ = GameContext::Find<model::Player>();
    Listen(HomeButton->Get<Button>()->Click, &RecruitmentFieldScreen::NavigateToBaseOverview);
    const auto offer = [this](const Handle<Button>& button, RookiesGenerationType type) {
        Listen(button->Click, [this, type] { AskForRookies(type); });
    };
    offer(FreeButton, RookiesGenerationType::DailyFreeLimited);
    offer(PaidButton, RookiesGenerationType::Paid);
    offer(AdvancedButton, RookiesGenerationType::PaidAdvanced);
    Listen(VideoAdsButton->Click, [] { ui::ShowRewardVideo(AdPlacement::RecruitsRefresh); });
    CallEvery(1, [this] {
        if (!IsActive() || !player_) return;
        ShowCountdown();
        ShowVideoOffer();
    });
}

void RecruitmentFieldScreen::Show() {
    MenuScreen::Show();
    shownAt_ = GameClock().SeenNow;
    if (const auto recruits = SoldierRecruitmentController::Instance()) recruits->DeselectAll();
    if (!player_) return;
    whileShown_ = player_->RecruitmentField.NewRookiesGenerated.Connect([this] { Refresh(); });
    Refresh();
}

void RecruitmentFieldScreen::Hide() {
    MenuScreen::Hide();
    if (const auto recruits = SoldierRecruitmentController::Instance()) recruits->StopCamera();
}

void RecruitmentFieldScreen::SetRecruitSelected(bool isSelected) {
    IsCameraControllerEnabled = !isSelected;
    if (player_) GenerationButtons->SetActive(!isSelected && CanCallOtherRecruits(*player_));
}

/// Asks whether to quit the game. Does nothing while the camera moves to a recruit, or shortly after this screen has
/// opened: the player may have pressed the back key twice on the recruit's screen.
void RecruitmentFieldScreen::Back() {
    constexpr double wayBack = 0.6;  // seconds
    const bool isRecruitSelected = !IsCameraControllerEnabled;
    if (!isRecruitSelected && GameClock().SeenNow - shownAt_ >= wayBack)
        ui::CommonPopupManager::Instance()->ShowApplicationQuitPopup();
}

void RecruitmentFieldScreen::Refresh() {
    const GameConfigProvider rules;
    const bool hasSoldiers = !player_->Army.IsEmpty();
    IsGestureNavigationEnabled = hasSoldiers;  // a player without soldiers must recruit one first
    HomeButton->SetActive(hasSoldiers);
    FirstChoice->SetActive(!hasSoldiers);
    if (const auto recruits = SoldierRecruitmentController::Instance(); recruits && !hasSoldiers)
        FillRows<RecruitPlate>(*Plates, Plate, recruits->OccupiedSlots(),
                               [](RecruitPlate& plate, const Handle<SoldierCreationSlotView>& slot) {
                                   plate.Initialize(*slot);
                               });
    GenerationButtons->SetActive(IsCameraControllerEnabled && CanCallOtherRecruits(*player_));
    const int freeAttempts = player_->RecruitmentField.FreeRookiesGenerationAttempts();
    FreeButton->Object().SetActive(freeAttempts > 0);
    FreeCounter->Text = ui::Loc::GetFormattedTranslation(
        "MilitaryBase", "FreeRecruits", Format("{0}/{1}", freeAttempts, rules.FreeGenerationCountLimit()));
    VideoAdsButton->Object().SetActive(freeAttempts == 0);
    ShowVideoOffer();
    const auto showPrice = [&](const Handle<Button>& button, RookiesGenerationType type) {
        button->Object().Get<ui::PriceView>()->Show(Price::FromMoney(rules.GetRookieGenerationCost(type)));
    };
    showPrice(PaidButton, RookiesGenerationType::Paid);
    showPrice(AdvancedButton, RookiesGenerationType::PaidAdvanced);
    PaidChances->Text = DescribeChances(*player_, RookiesGenerationType::Paid);
    AdvancedChances->Text = DescribeChances(*player_, RookiesGenerationType::PaidAdvanced);
    ShowCountdown();
}

/// Shows on the button by how much a video shortens the countdown, or that it brings new recruits at once.
void RecruitmentFieldScreen::ShowVideoOffer() const {
    const auto timer = player_->RecruitmentField.RookiesGenerationTimer();
    const TimeSpan reduction = TimeSpan::FromSeconds(GameConfigProvider().GetRecruitReduction());
    const bool isEnough = !timer || timer->TimeRemaining() <= reduction;
    const std::string gain =
        isEnough ? ui::Loc::GetTranslation("MilitaryBase", "OtherRecruits")
                 : "-" + ui::ToFormattedString(reduction, ui::TimeSpanStringFormat::LongSingleTimeComponent);
    const bool canWatch =
        player_->AdRewards.HasAvailableAdRewardTickets() && ui::CanShowVideoAd(AdPlacement::RecruitsRefresh);
    if (canWatch) VideoAdsButton->ShowContent(gain);
    else VideoAdsButton->ShowDisabled(gain);
}

void RecruitmentFieldScreen::ShowCountdown() const {
    const auto timer = player_->RecruitmentField.RookiesGenerationTimer();
    const bool isRunning = timer && timer->IsInProgress() && !player_->Army.IsEmpty();
    CountdownPlate->SetActive(isRunning);
    if (isRunning)
        Countdown->Text = ui::Loc::GetFormattedTranslation(
            "MilitaryBase", "NewRecruitsArriveIn",
            std::string(Constants::ColorCodes::SKILL_ORANGE) +
                ui::ToFormattedString(timer->TimeRemaining(),
                                      ui::TimeSpanStringFormat::ShortCoupleTimeComponent) +
                "[-]");
}

void RecruitmentFieldScreen::NavigateToBaseOverview() {
    ui::GoToRoom();
    SoldierRecruitmentController::Instance()->DeselectAll();
}

static std::string DismissKey(SoldierGrade grade) {
    return model::AuthorizedPlayerPrefs::Key(
        Format(Constants::PlayerPrefsKeys::DISMISS_RARE_RECRUIT_WARNING_FORMAT, int(grade)));
}

/// Requests new recruits. Asks the player first if one of the present recruits is rare, or if the price is high.
void RecruitmentFieldScreen::AskForRookies(RookiesGenerationType type) {
    const auto waiting = [this] { return player_->RecruitmentField.GetSoldiersCreationData(); };
    SoldierGrade best = SoldierGrade::Common;
    for (const auto& each : waiting()) best = std::max(best, each.Rookie.Grade);
    // New recruits may arrive while the popup is open. Then the request is dropped, since the player hasn't seen them
    // yet.
    const auto request = [this, type, waiting, asked = waiting()] {
        const auto wasSeen = [&asked](const model::SoldierRecruitmentData& each) {
            return std::ranges::any_of(asked, std::bind_front(IsSamePerson, each));
        };
        if (std::ranges::all_of(waiting(), wasSeen)) TryRequestNewRookies(type);
    };
    if (best >= SoldierGrade::Rare && !Platform::Get().Preferences->GetBool(DismissKey(best)))
        return ShowRareRecruitWarning(best, type, request);
    ui::TryShowOverPriceConfirmationDialog(
        {.Title = ui::Loc::GetTranslation("PopupConfirm", "Warning_Troopers_Change"),
         .Message = ui::Loc::GetTranslation("PopupConfirm", "RefreshRookiesMessagePt2"),
         .Picture = "OtherRecruitsSign"},
        Price::FromMoney(GameConfigProvider().GetRookieGenerationCost(type)),
        [request](ui::DialogResult result) {
            if (result == ui::DialogResult::Yes) request();
        });
}

void RecruitmentFieldScreen::ShowRareRecruitWarning(SoldierGrade best, RookiesGenerationType type,
                                                    const std::function<void()>& request) {
    ui::ShowPopup<PopupRareRecruitWarning>([&](PopupRareRecruitWarning& popup) {
        popup.Setup(best, Price::FromMoney(GameConfigProvider().GetRookieGenerationCost(type)),
                    [best, request](ui::DialogResult result, bool forceHideWarnings) {
                        if (result == ui::DialogResult::No) return;
                        if (forceHideWarnings) Platform::Get().Preferences->SetBool(DismissKey(best), true);
                        request();
                    });
    });
}

void RecruitmentFieldScreen::TryRequestNewRookies(RookiesGenerationType type) {
    const Price price = Price::FromMoney(GameConfigProvider().GetRookieGenerationCost(type));
    // Doesn't use `this`: the screen may be gone when the player has bought the missing gold.
    ui::RunIfAffordable(price, [type] {
        model::ThePlayer().RecruitmentField.GenerateRookies(type);
        ui::BlockInputUntilAnswer();
    });
}

}  // namespace kestrova::base
