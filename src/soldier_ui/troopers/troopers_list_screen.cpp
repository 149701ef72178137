#include "soldier_ui/troopers/troopers_list_screen.h"

#include "base/slots/soldier_slots_navigation_controller.h"
#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "model/player/player.h"
#include "soldier_ui/soldier_actions.h"
#include "ui/lists/scrolling.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/hints.h"
#include "ui/show/places.h"
#include "ui/show/soldiers.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(TroopersListScreen)

void TroopersListScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, [this] { Back(); });
    Listen(AttackButton->Click, &ui::GoToMap);
}

void TroopersListScreen::Show() {
    MenuScreen::Show();
    model::Army& army = model::ThePlayer().Army;
    const auto fill = [this] { Fill(); };
    whileShown_ = army.Updated.Connect(fill);
    whileShown_ += army.EvolutionUpdated.Connect(fill);
    whileShown_ += army.SoldierStatusChanged.Connect(
        [this](const model::Soldier& soldier, SoldierState) { Soldier_StatusChanged(soldier); });
    Fill();
    ui::ResetLists(*Root);
}

void TroopersListScreen::Hide() {
    freeTrainings_.Disconnect();
    mode_ = TroopersListPreviewMode::ShowOfForce;
    MenuScreen::Hide();
}

void TroopersListScreen::Fill() {
    const model::Player& player = model::ThePlayer();
    const auto& soldiers = player.Army.Soldiers();
    const int count = Constants::Common::MAX_SOLDIERS_COUNT + player.Army.SuperstarsCount();
    ui::FillWhenSeen(*this, *Rows, Cell, count,
                     [this](ui::VisibleChecker& cell, int place) { ShowRow(cell, place); });
    SoldiersCount->Text =
        Format("{0}/{1}", soldiers.size(), player.MilitaryBase.GetCapacity(RoomName::Warehouse));
    freeTrainings_ = {};  // free trainings take no time, so they don't change a soldier's state
    for (const auto& soldier : soldiers)
        freeTrainings_ += soldier->FreeTrainingUsed.Connect([this] { Fill(); });
}

void TroopersListScreen::ShowRow(ui::VisibleChecker& cell, int place) {
    if (!cell.Child) {
        const Handle<TroopersListRow> made = Row.Create<TroopersListRow>(cell.Object());
        Listen(made->Selected, &TroopersListScreen::Row_Selected);
        cell.Child = made->Object();
    }
    TroopersListRow& row = *cell.Child->Get<TroopersListRow>();
    const model::Player& player = model::ThePlayer();
    const auto& soldiers = player.Army.Soldiers();
    const model::Room& beds = player.MilitaryBase.GetRoom(RoomName::Warehouse);
    if (place < int(soldiers.size())) row.ShowSoldier(soldiers[std::size_t(place)], mode_);
    else if (place < player.MilitaryBase.GetCapacity(RoomName::Warehouse)) row.ShowFree();
    else row.ShowLocked(beds.GetImprovement(RoomImprovementName::LivingSpace).Level + 1);
}

void TroopersListScreen::Row_Selected(const TroopersListRow& row) const {
    if (row.IsLocked()) ui::ShowHint("Hint4");
    else if (!row.Soldier()) ui::GoToRecruits();
    else if (mode_ == TroopersListPreviewMode::ShowOfForce)
        base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(row.Soldier()->Id());
}

void TroopersListScreen::Soldier_StatusChanged(const model::Soldier& soldier) {
    if (mode_ == TroopersListPreviewMode::SelectForTraining && soldier.State() == SoldierState::Training)
        Back();
    else Fill();
}

}  // namespace kestrova::soldier_ui

namespace kestrova::ui {

using soldier_ui::TroopersListPreviewMode;
using soldier_ui::TroopersListScreen;

static void ShowTroopers(TroopersListPreviewMode mode) {
    MenuScreensController::GetScreen<TroopersListScreen>().SetPreviewMode(mode);
    MenuScreensController::ShowScreen<TroopersListScreen>();
}

void ShowTroopersList() { ShowTroopers(TroopersListPreviewMode::ShowOfForce); }
void ShowSoldiersToTrain() { ShowTroopers(TroopersListPreviewMode::SelectForTraining); }
bool HasSoldiersToTrain() {
    return std::ranges::any_of(model::ThePlayer().Army.Soldiers(), [](const auto& soldier) {
        return soldier_ui::CanTrainOrLevelUp(*soldier) && !soldier->IsTrainingMaxLevel();
    });
}

}  // namespace kestrova::ui
