#include "base/recruitment/soldier_recruitment_screen.h"

#include "base/recruitment/recruitment_field_screen.h"
#include "base/recruitment/soldier_recruitment_controller.h"
#include "base/room_screen.h"
#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/overlays/progress_hud.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/dialogs.h"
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
        return ui::UIHintController::ShowHint(GetTranslation("Hints", "Hint5"));
    if (!player.Resources.CanCoverPrice(data_->RecruitPrice))
        return ui::UIHintController::ShowHint(GetTranslation("Hints", "NotEnoughResources"));
    const ui::Question question{.Title = GetTranslation("PopupConfirm", "BuyRecruitTitle"),
                                .Message = GetFormattedTranslation("PopupConfirm", "BuyRecruitMessage",
                                                                   ToText(data_->Rookie.FullName))};
    ui::TryShowOverPriceConfirmationDialog(question, data_->RecruitPrice,
                                           [&player, id = data_->Rookie.Id](ui::DialogResult result) {
                                               if (result == ui::DialogResult::No) return;
                                               ui::ProgressHUD::Instance()->Show();
                                               player.RecruitmentField.RecruitForMoney(id);
                                           });
}

void SoldierRecruitmentScreen::Recruit_Succeeded() {
    ui::ProgressHUD::Instance()->Hide();
    MenuScreensController::HideCurrentScreen();
    SoldierRecruitmentController::Instance()->DeselectAll();
    scene::MilitaryBaseCameraManager& cameras = *scene::MilitaryBaseCameraManager::Instance();
    cameras.NavigateTo(cameras.GetAnchor(scene::MilitaryBaseCameraAnchorId::CommandCenter),
                       [] { MenuScreensController::ShowScreen<RoomScreen>(); });
}

}  // namespace kestrova::base
