#include "soldier_ui/soldier_parameters_screen.h"

#include "base/room_screen.h"
#include "base/slots/soldier_slots_navigation_controller.h"
#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"

namespace kestrova::soldier_ui {

using ui::MenuScreensController;

REGISTER_COMPONENT(SoldierParametersScreen)

static model::Army& PlayersArmy() { return GameContext::Get<model::Player>().Army; }

void SoldierParametersScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, &SoldierParametersScreen::Back);
    Listen(StatsTabs->Changed, [](int tab) {
        if (StatsTab(tab) == StatsTab::Arsenal) PlayersArmy().Arsenal.ResetNewSkills();
    });
}

void SoldierParametersScreen::Show() {
    MenuScreen::Show();
    StatsTabs->Tabs.at(std::size_t(StatsTab::Arsenal))->Object().SetActive(!PlayersArmy().Arsenal.IsLocked());
    StatsTabs->Show(int(StatsTab::Stats));
    SkillsTabs->Show(int(SkillsTab::Inventory));
}

void SoldierParametersScreen::Hide() {
    army_.Disconnect();
    Grids->Clear();
    InfoPresenter->ResetSoldier();
    StatsPresenter->ResetSoldier();
    SettingsPresenter->ResetSoldier();
    soldier_.reset();
    MenuScreen::Hide();
}

void SoldierParametersScreen::UpdatePresenters(int soldierId) {
    soldier_ = PlayersArmy().GetSoldier(soldierId);
    if (!soldier_) return;
    // His number in the files of the army, from 001 on.
    FileTitle->Text =
        ui::Loc::GetFormattedTranslation("MilitaryBase", "SETTINGS", Format("{0:000}", soldierId + 1));
    InfoPresenter->SetSoldier(soldier_);
    StatsPresenter->SetSoldier(soldier_);
    SettingsPresenter->SetSoldier(soldier_);
    Grids->Setup(soldier_);
    Progress->Setup(soldier_->Data().Class, soldier_->Data().Level);
    army_ = PlayersArmy().LevelUpSucceded.Connect([this] { UpdatePresenters(soldier_->Id()); });
    army_ += PlayersArmy().Updated.Connect(this, &SoldierParametersScreen::Army_Updated);
}

/// Another profile may have brought other soldiers.
void SoldierParametersScreen::Army_Updated() {
    const auto soldier = PlayersArmy().GetSoldier(soldier_->Id());
    if (!soldier) Back();
    else if (soldier != soldier_) UpdatePresenters(soldier->Id());
}

/// Back to his room, where he was met.
void SoldierParametersScreen::Back() {
    const auto navigation = base::SoldierSlotsNavigationController::Instance();
    if (navigation->IsNavigationInProgress()) return;
    scene::MilitaryBaseCameraManager& cameras = *scene::MilitaryBaseCameraManager::Instance();
    const Handle<scene::CameraAnchor> room = cameras.CurrentAnchor();
    if (const Handle<SceneObject> soldier = navigation->GetCurrentSoldierPivot())
        room->SetupInitialPivot(room->GetNearestAvailableInitialPivot(
            {soldier->World().Position, room->DefaultPivot().Rotation}));
    MenuScreensController::HideCurrentScreen();
    cameras.NavigateTo(*room, [] { MenuScreensController::ShowScreen<base::RoomScreen>(); });
}

}  // namespace kestrova::soldier_ui

namespace kestrova::ui {

void ShowSoldier(int soldierId) {
    using Screen = soldier_ui::SoldierParametersScreen;
    if (!MenuScreensController::IsCurrent<Screen>()) MenuScreensController::ShowScreen<Screen>();
    MenuScreensController::GetScreen<Screen>().UpdatePresenters(soldierId);
}

bool IsSoldierShown() { return MenuScreensController::IsCurrent<soldier_ui::SoldierParametersScreen>(); }

}  // namespace kestrova::ui
