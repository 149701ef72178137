#include "soldier_ui/soldier_actions.h"

#include "configuration/game_config_provider.h"
#include "model/army/soldier_utils.h"
#include "model/features/feature_state_receiver.h"
#include "model/player/player.h"
#include "soldier_ui/stats/soldier_stats_presenter.h"
#include "ui/show/dialogs.h"
#include "ui/show/hints.h"
#include "ui/show/payment.h"
#include "ui/show/progress.h"
#include "ui/show/skills.h"
#include "ui/text/loc.h"

namespace kestrova::soldier_ui {

using ui::Loc::GetTranslation;

model::Army& PlayersArmy() { return model::ThePlayer().Army; }

bool CanTrainOrLevelUp(const model::Soldier& soldier) {
    constexpr int anySession = 1;
    const SoldierState state = soldier.State();
    return (state == SoldierState::NotBusy || state == SoldierState::InSquad) &&
           !GetRunningEvolution(soldier.Id()) &&
           model::FeatureStateReceiver(model::ThePlayer(), anySession).GetTrainingState() ==
               model::FeatureState::Available;
}

bool HasPlaceToTrain(const model::Soldier& soldier) {
    return soldier.HasFreeTrainings() ||
           PlayersArmy().TraineesCount() < model::ThePlayer().MilitaryBase.GetCapacity(RoomName::Gym);
}

bool IsEvolutionActive() {
    const auto& evolution = PlayersArmy().Evolution();
    return evolution && evolution->IsActive();
}

void ToggleSquadMembership(model::Soldier& soldier) {
    if (soldier.State() != SoldierState::InSquad && PlayersArmy().IsSquadFull()) return ui::ShowHint("Hint3");
    soldier.SendChangeFighterStatusRequest();
}

void ShowSquadButton(const Button& button, Label& caption, bool isFighter) {
    caption.Text = GetTranslation("SoldierScreen", isFighter ? "LeaveSquad" : "JoinSquad");
    Sprite& ground = *button.Object().Get<Sprite>();
    ground.Image = isFighter ? "button_steel" : "button_green";
    ground.IsGrey = !isFighter && PlayersArmy().IsSquadFull();
}

static const model::CompletableTimer* ProcessOf(const model::Soldier& soldier) {
    switch (soldier.State()) {
        case SoldierState::Healing: return soldier.Data().Wound.get();
        case SoldierState::Training: return soldier.Data().Training.get();
        default: return nullptr;
    }
}

/// Completes the healing or training, unless it has ended while the popup was open.
static void SendCompletion(model::Soldier& soldier) {
    if (!ProcessOf(soldier)) return;
    if (soldier.State() == SoldierState::Healing) soldier.SendCompleteHealingRequest();
    else soldier.SendCompleteTrainingRequest();
    ui::BlockInputUntilAnswer();
}

void CompleteHealingOrTraining(const std::shared_ptr<model::Soldier>& soldier) {
    const model::CompletableTimer* const process = ProcessOf(*soldier);
    if (!process) return;
    const Price price = process->PriceToComplete();
    if (!ui::CanPay(price)) return ui::RunIfAffordable(price, [soldier] { SendCompletion(*soldier); });
    const bool isHealing = soldier->State() == SoldierState::Healing;
    ui::TryShowOverPriceConfirmationDialog(
        {.Title = GetTranslation("PopupConfirm",
                                 isHealing ? "Warning_Healing_SpedUp" : "Warning_Training_SpeedUp"),
         .Message = ui::GetPaymentQuestion(GetStateTitle(soldier->State()), price),
         .Picture = "AlarmClock"},
        price, [soldier](ui::DialogResult result) {
            if (result == ui::DialogResult::Yes) SendCompletion(*soldier);
        });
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
