#include "soldier_ui/soldier_actions.h"

#include "configuration/game_config_provider.h"
#include "foundation/constants.h"
#include "model/army/soldier_utils.h"
#include "model/player/player.h"
#include "ui/show/dialogs.h"
#include "ui/show/hints.h"
#include "ui/show/payment.h"
#include "ui/show/progress.h"
#include "ui/show/skills.h"
#include "ui/text/loc.h"

namespace kestrova::soldier_ui {

using ui::Loc::GetFormattedTranslation;
using ui::Loc::GetTranslation;

model::Army& PlayersArmy() { return model::ThePlayer().Army; }

void ChangeFighterStatus(model::Soldier& soldier) {
    const auto fighters = PlayersArmy().ReadyFighters().size();
    if (soldier.State() != SoldierState::InSquad &&
        int(fighters) >= Constants::Common::MAX_SOLDIERS_IN_FIGHTING_SQUAD)
        return ui::ShowHint("Hint3");
    soldier.SendChangeFighterStatusRequest();
}

static const model::CompletableTimer* ProcessOf(const model::Soldier& soldier) {
    switch (soldier.State()) {
        case SoldierState::Healing: return soldier.Data().Wound.get();
        case SoldierState::Training: return soldier.Data().Training.get();
        default: return nullptr;
    }
}

/// He may have recovered while the player was asked.
static void SendCompletion(model::Soldier& soldier) {
    if (!ProcessOf(soldier)) return;
    if (soldier.State() == SoldierState::Healing) soldier.SendCompleteHealingRequest();
    else soldier.SendCompleteTrainingRequest();
    ui::WaitForAnswer();
}

void CompleteState(const std::shared_ptr<model::Soldier>& soldier) {
    const model::CompletableTimer* const process = ProcessOf(*soldier);
    if (!process) return;
    const Price price = process->PriceToComplete();
    if (!ui::CanPay(price)) return ui::WhenAffordable(price, [soldier] { SendCompletion(*soldier); });
    const bool isHealing = soldier->State() == SoldierState::Healing;
    ui::TryShowOverPriceConfirmationDialog(
        {.Title = GetTranslation("PopupConfirm",
                                 isHealing ? "Warning_Healing_SpedUp" : "Warning_Training_SpeedUp"),
         .Message = GetFormattedTranslation("PopupConfirm", "DefaultBuyMessageCash",
                                            GetStateTitle(soldier->State()), price.Formatted),
         .Picture = "AlarmClock"},
        price, [soldier](ui::DialogResult result) {
            if (result == ui::DialogResult::Yes) SendCompletion(*soldier);
        });
}

void PerformStateAction(const std::shared_ptr<model::Soldier>& soldier) {
    if (ProcessOf(*soldier)) CompleteState(soldier);
    else ChangeFighterStatus(*soldier);
}

void OpenTraining(const model::Soldier& soldier) {
    if (soldier.IsTrainingMaxLevel()) ui::ShowHint("Hint27");
    else ui::ShowTrainingPopup(soldier.Id());
}

void OpenLevelUp(const model::Soldier& soldier) {
    if (model::SoldierUtils::HasNextLevel(soldier.Data())) ui::ShowLevelUpPopup(soldier.Id());
    else if (GameConfigProvider().IsGradeUpAvailable(soldier.Data().Grade))
        ui::ShowGradeUpPopup(soldier.Id());
    else ui::ShowHint("MaxLevelReached");
}

std::string GetStateTitle(SoldierState state) {
    return GetTranslation("TrooperState", "State" + EnumName(state) + "Title");
}

void ShowStateDescription(SoldierState state) {
    constexpr std::array pictures{"LivingSpace", "InSquadSign", "MilitaryMedicine", "TrainingSpace"};
    ui::ShowMessage(GetStateTitle(state),
                    GetTranslation("TrooperState", "State" + EnumName(state) + "Message"),
                    pictures.at(std::size_t(state)));
}

}  // namespace kestrova::soldier_ui
