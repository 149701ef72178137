#include "base/recruitment/soldier_recruitment_screen.h"

#include "base/recruitment/recruitment_field_screen.h"
#include "base/recruitment/soldier_recruitment_controller.h"
#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/dialogs.h"
#include "ui/show/hints.h"
#include "ui/show/payment.h"
#include "ui/show/places.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"

namespace kestrova::base {

using ui::MenuScreensController, ui::Loc::GetFormattedTranslation, ui::Loc::GetTranslation;

REGISTER_COMPONENT(SoldierRecruitmentScreen)

void SoldierRecruitmentScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, &SoldierRecruitmentScreen::Back);
    Listen(RecruitButton->Click, &SoldierRecruitmentScreen::Recruit);
}

void SoldierRecruitmentScreen::FirstFrame() {
    if (const auto recruits = SoldierRecruitmentController::Instance())
        Listen(recruits->SlotSelected, &SoldierRecruitmentScreen::ShowSoldier);
}

void SoldierRecruitmentScreen::Show() {
    MenuScreen::Show();
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    shown_ = player->RecruitmentField.SoldierCreationSucceeded.Connect([this] { Recruit_Succeeded(); });
    shown_ += player->RecruitmentField.NewRookiesGenerated.Connect([] {  // he may be gone
        ui::PopupManager::HideActivePopups();
        MenuScreensController::ShowScreen<RecruitmentFieldScreen>();
    });
}

void SoldierRecruitmentScreen::Hide() {
    MenuScreen::Hide();
    shown_.Disconnect();
}

void SoldierRecruitmentScreen::Back() { MenuScreensController::ShowScreen<RecruitmentFieldScreen>(); }

void SoldierRecruitmentScreen::ShowExample() {
    Show();
    ShowSoldier(GameContext::Get<model::Player>().RecruitmentField.GetSoldiersCreationData().front());
}

void SoldierRecruitmentScreen::ShowSoldier(const model::SoldierRecruitmentData& data) {
    data_ = data;
    File->Show(data.Rookie);
    RecruitButton->Object().SetActive(!data.IsOffer);  // he comes with what the shop sells
    RecruitButton->Object().Get<ui::PriceView>()->Show(data.RecruitPrice);
}

void SoldierRecruitmentScreen::Recruit() {
    if (!data_) return;
    auto& player = GameContext::Get<model::Player>();
    const int capacity = player.MilitaryBase.GetCapacity(RoomName::Warehouse);
    if (!IsLegendarySoldier(data_->Rookie.Class) && int(player.Army.Soldiers().size()) >= capacity)
        return ui::ShowHint("Hint5");
    const auto recruit = [&player, id = data_->Rookie.Id] {
        player.RecruitmentField.RecruitForMoney(id);
        ui::WaitForAnswer();
    };
    if (!player.Resources.CanCoverPrice(data_->RecruitPrice))
        return ui::WhenAffordable(data_->RecruitPrice, recruit);
    const ui::Question question{.Title = GetTranslation("PopupConfirm", "BuyRecruitTitle"),
                                .Message = GetFormattedTranslation("PopupConfirm", "BuyRecruitMessage",
                                                                   ToText(data_->Rookie.FullName))};
    ui::TryShowOverPriceConfirmationDialog(question, data_->RecruitPrice, [recruit](ui::DialogResult result) {
        if (result == ui::DialogResult::Yes) recruit();
    });
}

void SoldierRecruitmentScreen::Recruit_Succeeded() {
    SoldierRecruitmentController::Instance()->DeselectAll();
    ui::GoToRoom();
}

}  // namespace kestrova::base
