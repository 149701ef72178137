#include "base/recruitment/recruitment_field_screen.h"

#include "base/recruitment/soldier_recruitment_controller.h"
#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/show/dialogs.h"
#include "ui/show/payment.h"
#include "ui/show/places.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::base {

REGISTER_COMPONENT(RecruitmentFieldScreen)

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
    CallEvery(1, [this] {
        if (IsActive()) ShowCountdown();
    });
}

void RecruitmentFieldScreen::Show() {
    MenuScreen::Show();
    IsCameraControllerEnabled = true;
    if (const auto recruits = SoldierRecruitmentController::Instance()) recruits->DeselectAll();
    if (!player_) return;
    shown_ = player_->RecruitmentField.NewRookiesGenerated.Connect([this] { Refresh(); });
    Refresh();
}

void RecruitmentFieldScreen::Hide() {
    MenuScreen::Hide();
    shown_.Disconnect();
    if (const auto recruits = SoldierRecruitmentController::Instance()) recruits->StopCamera();
}

void RecruitmentFieldScreen::Back() { ui::CommonPopupManager::Instance()->ShowApplicationQuitPopup(); }

void RecruitmentFieldScreen::Refresh() {
    const GameConfigProvider rules;
    const bool hasSoldiers = !player_->Army.IsEmpty();
    IsGestureNavigationEnabled = hasSoldiers;  // without any there is nowhere to go
    HomeButton->SetActive(hasSoldiers);
    FirstChoice->SetActive(!hasSoldiers);
    GenerationButtons->SetActive(
        hasSoldiers && rules.IsRerollRecruitsFunctionallityUnlocked(player_->Campaign.CurrentMissionId()));
    const int freeAttempts = player_->RecruitmentField.FreeRookiesGenerationAttempts();
    FreeButton->Object().SetActive(freeAttempts > 0);
    FreeCounter->Text = ui::Loc::GetFormattedTranslation("MilitaryBase", "FreeRecruits", freeAttempts);
    const auto showPrice = [&](const Handle<Button>& button, RookiesGenerationType type) {
        button->Object().Get<ui::PriceView>()->Show(Price::FromMoney(rules.GetRookieGenerationCost(type)));
    };
    showPrice(PaidButton, RookiesGenerationType::Paid);
    showPrice(AdvancedButton, RookiesGenerationType::PaidAdvanced);
    ShowCountdown();
}

void RecruitmentFieldScreen::ShowCountdown() const {
    const auto timer = player_ ? player_->RecruitmentField.RookiesGenerationTimer() : nullptr;
    const bool isRunning = timer && timer->IsInProgress() && !player_->Army.IsEmpty();
    Countdown->Object().SetActive(isRunning);
    if (isRunning)
        Countdown->Text = ui::Loc::GetFormattedTranslation(
            "MilitaryBase", "NewRecruitsArriveIn",
            "[ffbc00]" +
                ui::ToFormattedString(timer->TimeRemaining(),
                                      ui::TimeSpanStringFormat::ShortCoupleTimeComponent) +
                "[-]");
}

void RecruitmentFieldScreen::NavigateToBaseOverview() {
    ui::GoToRoom();
    SoldierRecruitmentController::Instance()->DeselectAll();
}

/// Good recruits are not sent away without a question.
void RecruitmentFieldScreen::AskForRookies(RookiesGenerationType type) {
    const Price price = Price::FromMoney(GameConfigProvider().GetRookieGenerationCost(type));
    const auto recruits = player_->RecruitmentField.GetSoldiersCreationData();
    const bool areAnyRare = std::ranges::any_of(
        recruits, [](const auto& each) { return each.Rookie.Grade >= SoldierGrade::Rare; });
    const ui::Question question{
        .Title = ui::Loc::GetTranslation("PopupConfirm", "Warning_Troopers_Change"),
        .Message = ui::Loc::GetTranslation("PopupConfirm",
                                           areAnyRare ? "RareRecruitsWarning" : "RefreshRookiesMessagePt2"),
        .ButtonText = ui::Loc::GetTranslation("PopupConfirm", "YesButton"),
        .IsCaution = areAnyRare};
    const auto answer = [this, type](ui::DialogResult result) {
        if (result == ui::DialogResult::Yes) RequestNewRookies(type);
    };
    if (!areAnyRare) ui::TryShowOverPriceConfirmationDialog(question, price, answer);
    else if (price.IsZero()) ui::ShowActionConfirmationDialog(question, answer);
    else ui::ShowPriceConfirmationDialog(question, price, answer);
}

void RecruitmentFieldScreen::RequestNewRookies(RookiesGenerationType type) {
    const Price price = Price::FromMoney(GameConfigProvider().GetRookieGenerationCost(type));
    ui::WhenAffordable(price, [this, type] {
        player_->RecruitmentField.GenerateRookies(type);
        ui::WaitForAnswer();
    });
}

void VisitRecruitmentField() { ui::GoToRecruits(); }

}  // namespace kestrova::base
