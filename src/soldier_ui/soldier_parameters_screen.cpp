#include "soldier_ui/soldier_parameters_screen.h"

#include "base/room_screen.h"
#include "base/slots/soldier_slots_navigation_controller.h"
#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::soldier_ui {

using ui::MenuScreensController;

REGISTER_COMPONENT(SoldierParametersScreen)

void SoldierParametersScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, &SoldierParametersScreen::Back);
    Listen(SquadButton->Click, &SoldierParametersScreen::ChangeStatus);
    CallEvery(1, [this] {
        if (IsActive()) Refresh();
    });
}

void SoldierParametersScreen::Hide() {
    MenuScreen::Hide();
    army_.Disconnect();
    soldierId_.reset();
}

void SoldierParametersScreen::UpdatePresenters(int soldierId) {
    soldierId_ = soldierId;
    army_ = GameContext::Get<model::Player>().Army.Updated.Connect([this] { Refresh(); });
    Refresh();
}

std::shared_ptr<model::Soldier> SoldierParametersScreen::Find() const {
    return soldierId_ ? GameContext::Get<model::Player>().Army.GetSoldier(*soldierId_) : nullptr;
}

void SoldierParametersScreen::Refresh() {
    const auto soldier = Find();
    if (!soldier) return;
    File->Show(soldier->Data());
    const SoldierState state = soldier->State();
    const bool isReady = state == SoldierState::InSquad || state == SoldierState::NotBusy;
    std::string text = ui::Loc::GetTranslation("SoldierScreen", EnumName(state));
    if (!isReady) {
        const TimeSpan left = state == SoldierState::Healing ? soldier->Data().Wound->TimeRemaining()
                                                             : soldier->Data().Training->TimeRemaining();
        text += "  [F7B032]" +
                ui::ToFormattedString(left, ui::TimeSpanStringFormat::ShortCoupleTimeComponent) + "[-]";
    }
    State->Text = text;
    SquadButton->IsInteractable = isReady;
    SquadButton->Object().GetBelow<Label>()->Text =
        ui::Loc::GetTranslation("SoldierScreen", state == SoldierState::InSquad ? "LeaveSquad" : "JoinSquad");
}

void SoldierParametersScreen::ChangeStatus() {
    const auto soldier = Find();
    if (!soldier || base::SoldierSlotsNavigationController::Instance()->IsNavigationInProgress()) return;
    const auto fighters = GameContext::Get<model::Player>().Army.ReadyFighters().size();
    const bool isFull = int(fighters) >= Constants::Common::MAX_SOLDIERS_IN_FIGHTING_SQUAD;
    if (soldier->State() != SoldierState::InSquad && isFull)
        return ui::UIHintController::ShowHint(ui::Loc::GetTranslation("Hints", "Hint3"));
    soldier->SendChangeFighterStatusRequest();
    Refresh();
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
