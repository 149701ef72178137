#include "base/recruitment/soldier_recruitment_screen.h"

#include "base/recruitment/recruitment_field_screen.h"
#include "base/recruitment/soldier_creation_slot_view.h"
#include "base/recruitment/soldier_recruitment_controller.h"
#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "foundation/rounding.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/dialogs.h"
#include "ui/show/hints.h"
#include "ui/show/offers.h"
#include "ui/show/payment.h"
#include "ui/show/progress.h"
#include "ui/show/shop.h"
#include "ui/show/skills.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"

namespace kestrova::base {

using ui::MenuScreensController, ui::Loc::GetFormattedTranslation, ui::Loc::GetTranslation;

REGISTER_COMPONENT(SoldierRecruitmentScreen)

using model::ThePlayer;

/// Whether the base has no free bed for the recruit. Legendary soldiers need none.
static bool LacksBed(const model::SoldierRecruitmentData& recruit) {
    const model::Player& player = ThePlayer();
    return !IsLegendarySoldier(recruit.Rookie.Class) &&
           int(player.Army.Soldiers().size()) >= player.MilitaryBase.GetCapacity(RoomName::Warehouse);
}

/// Whether the recruit lacks a bed that the player can still buy.
static bool CanShowLivingSpaceUpgradeButton(const model::SoldierRecruitmentData& recruit) {
    const model::Army& army = ThePlayer().Army;
    return LacksBed(recruit) &&
           int(army.Soldiers().size()) < Constants::Common::MAX_SOLDIERS_COUNT + army.SuperstarsCount();
}

void SoldierRecruitmentScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, &SoldierRecruitmentScreen::Back);
    Listen(RecruitButton->Click, &SoldierRecruitmentScreen::Recruit);
    Listen(RealCurrencyButton->Click, &SoldierRecruitmentScreen::BuyForRealMoney);
    Listen(OfferButton->Click, [] { ui::ShowOfferAdvertisement(OfferType::Content); });
    Listen(RoomImprovementButton->Click, [] { ui::BuyImprovement(RoomImprovementName::LivingSpace); });
    Listen(ProgressButton->Click, [this] {
        ui::ShowSoldierPresentation(data_->Rookie);
        cards_ = MenuScreensController::CurrentScreen();
    });
    Listen(Skills->SkillSelected, [](const model::SkillPointer& skill) { ui::ShowSkillInfo(skill); });
}

void SoldierRecruitmentScreen::FirstFrame() {
    if (const auto recruits = SoldierRecruitmentController::Instance())
        Listen(recruits->SlotSelected, &SoldierRecruitmentScreen::ShowSoldier);
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    Listen(player->RecruitmentField.NewRookiesGenerated, &SoldierRecruitmentScreen::Recruits_Updated);
    Listen(player->Offers.Updated, &SoldierRecruitmentScreen::Recruits_Updated);
}

void SoldierRecruitmentScreen::Show() {
    MenuScreen::Show();
    cards_ = {};
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    if (!UpdateRecruit()) return Back();
    whileShown_ = player->Resources.MoneyUpdated.Connect([this] { ShowPurchaseButtons(); });
    whileShown_ += player->MilitaryBase.RoomUpgraded.Connect([this] { ShowPurchaseButtons(); });
    whileShown_ += player->RecruitmentField.SoldierCreationSucceeded.Connect(
        [] { SoldierRecruitmentController::Instance()->DeselectAll(); });
}

/// Takes over the recruit's present data: a login may have changed his price. False if he is no longer available: the
/// player may have bought him, or his offer may have ended.
bool SoldierRecruitmentScreen::UpdateRecruit() {
    for (const auto& each : ThePlayer().RecruitmentField.GetSoldiersCreationData())
        if (data_ && IsSamePerson(each, *data_)) {
            data_ = each;
            return true;
        }
    return false;
}

/// Shows the recruit's price again. If he is no longer available, closes this screen, or the screen that ProgressButton
/// has opened.
void SoldierRecruitmentScreen::Recruits_Updated() {
    const bool areCardsShown = cards_ && cards_ == MenuScreensController::CurrentScreen();
    if (!IsActive() && !areCardsShown) return;
    if (UpdateRecruit()) return ShowPurchaseButtons();
    ui::PopupManager::HideActivePopups();
    Back();
}

void SoldierRecruitmentScreen::Back() { MenuScreensController::ShowScreen<RecruitmentFieldScreen>(); }

void SoldierRecruitmentScreen::ShowExample() {
    ShowSoldier(ThePlayer().RecruitmentField.GetSoldiersCreationData().front());
    Show();
}

void SoldierRecruitmentScreen::ShowSoldier(const model::SoldierRecruitmentData& data) {
    data_ = data;
    File->Show(data.Rookie);
    Skills->Initialize(data.Rookie.ActiveSkillSlots());
    // The prices count as new, also in the same currency: a tap aimed at the last recruit's must not hire this one.
    for (const SceneObject* const button : {&RecruitButton->Object(), &RealCurrencyButton->Object()})
        button->Get<Hitbox>()->SetPrice("");
    ShowPurchaseButtons();
}

void SoldierRecruitmentScreen::ShowPurchaseButtons() const {
    if (!data_) return;
    const bool needsBed = !data_->IsOffer && CanShowLivingSpaceUpgradeButton(*data_);
    const bool isOpen = !data_->IsOffer && !needsBed;
    const auto sold = isOpen ? ui::GetRookieOffer(data_->Rookie.Class) : std::nullopt;
    RoomImprovementButton->Object().SetActive(needsBed);
    OfferButton->Object().SetActive(data_->IsOffer);
    RecruitButton->Object().SetActive(isOpen);
    RecruitButton->Object().Get<ui::PriceView>()->Show(data_->RecruitPrice);
    RecruitButton->Object().Get<Sprite>()->IsGrey = LacksBed(*data_);
    RealCurrencyButton->Object().SetActive(sold.has_value());
    if (!sold) return;
    RealCurrencyButton->Object().Get<ui::PriceView>()->Show(sold->Price);
    Discount->SetActive(sold->Discount > 0);
    DiscountText->Text = Format("-{0}%", RoundToInt(sold->Discount * 100));
}

void SoldierRecruitmentScreen::Recruit() {
    if (!data_) return;
    if (LacksBed(*data_)) return ui::ShowHint("Hint5");
    const auto recruit = [id = data_->Rookie.Id] {
        ThePlayer().RecruitmentField.RecruitForMoney(id);
        ui::BlockInputUntilAnswer();
    };
    if (!ui::CanPay(data_->RecruitPrice)) return ui::RunIfAffordable(data_->RecruitPrice, recruit);
    const ui::Question question{.Title = GetTranslation("PopupConfirm", "BuyRecruitTitle"),
                                .Message = GetFormattedTranslation("PopupConfirm", "BuyRecruitMessage",
                                                                   ToText(data_->Rookie.FullName))};
    ui::TryShowOverPriceConfirmationDialog(question, data_->RecruitPrice, [recruit](ui::DialogResult result) {
        if (result == ui::DialogResult::Yes) recruit();
    });
}

/// Starts a purchase in the store. RecruitForInApp is called when it has succeeded and the recruit is in the army.
void SoldierRecruitmentScreen::BuyForRealMoney() {
    const auto sold = ui::GetRookieOffer(data_->Rookie.Class);
    if (!sold) return;
    ui::BuyRookie(data_->Rookie.Class, data_->Rookie.Id, [id = data_->Rookie.Id, price = sold->Price] {
        ThePlayer().RecruitmentField.RecruitForInApp(id, price);
    });
}

}  // namespace kestrova::base
