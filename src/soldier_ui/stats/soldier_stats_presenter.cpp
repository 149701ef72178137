#include "soldier_ui/stats/soldier_stats_presenter.h"

#include "engine/templates/register_component.h"
#include "model/army/soldier_utils.h"
#include "soldier_ui/soldier_actions.h"
#include "soldier_ui/stats/completable_settings.h"
#include "ui/show/dialogs.h"
#include "ui/show/payment.h"
#include "ui/show/progress.h"
#include "ui/show/videos.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::soldier_ui {

using ui::Loc::GetTranslation;

REGISTER_COMPONENT(UISoldierEmploymentControl)
REGISTER_COMPONENT(SoldierStatsPresenter)

void UISoldierEmploymentControl::Created() {
    Listen(AboutButton->Click, [this] { ShowStateDescription(state_); });
    Listen(ActionButton->Click, [this] { ActionClick.Raise(); });
}

void UISoldierEmploymentControl::Show(SoldierState state) {
    state_ = state;
    const bool isFighter = state == SoldierState::InSquad;
    StatusLabel->Text = GetStateTitle(state);
    StatusBackground->Color = Color::Named(isFighter ? "green" : "steel-light");
    ShowSquadButton(*ActionButton, *ActionCaption, isFighter);
}

std::shared_ptr<const model::SoldierGradeEvolution> GetRunningEvolution(int soldierId) {
    const auto evolution =
        std::dynamic_pointer_cast<const model::SoldierGradeEvolution>(PlayersArmy().Evolution());
    const bool isHis = evolution && evolution->IsActive() && evolution->EvolvingSoldierId == soldierId;
    return isHis ? evolution : nullptr;
}

void SoldierStatsPresenter::Created() {
    if (Employment) Listen(Employment->ActionClick, [this] { ToggleSquadMembership(*soldier_); });
    Listen(StateProgress->BuyoutButtonClick, [this] { CompleteHealingOrTraining(soldier_); });
    Listen(StateProgress->AboutButtonClick, [this] { ShowStateDescription(soldier_->State()); });
    Listen(StateProgress->VideoAdButtonClick, [this] {
        const bool isHealing = soldier_->State() == SoldierState::Healing;
        ui::ShowRewardVideo(isHealing ? AdPlacement::HealingSpeedUp : AdPlacement::TrainingSpeedUp,
                            {soldier_->Id()});
    });
    Listen(EvolutionProgress->VideoAdButtonClick,
           [this] { ui::ShowRewardVideo(AdPlacement::GradeUpSoldier, {soldier_->Id()}); });
    Listen(EvolutionProgress->BuyoutButtonClick, [] {
        ui::RunIfAffordable(PlayersArmy().Evolution()->PriceToComplete(), [] {
            PlayersArmy().CompleteEvolution();
            ui::BlockInputUntilAnswer();
        });
    });
    Listen(EvolutionProgress->AboutButtonClick, [] {
        ui::ShowInfoMessage(GetTranslation("MilitaryBase", "EvolutionTitle"),
                            GetTranslation("MilitaryBase", "TrooperRankUpProcessMessage"),
                            GetTranslation("PopupConfirm", "DefaultConfirmButton"), "SoldierExperienceSmall");
    });
}

void SoldierStatsPresenter::SetSoldier(const std::shared_ptr<model::Soldier>& soldier,
                                       std::optional<Cards> squad) {
    const bool isSame = std::exchange(lastShown_, soldier->Id()) == soldier->Id();
    soldier_ = soldier;
    squad_ = std::move(squad);
    changes_ = soldier->SkillsCollection.Changed.Connect([this] { ShowStats(); });
    changes_ += soldier->FreeTrainingUsed.Connect([this] { ShowStats(); });
    changes_ += PlayersArmy().SoldierTrainingsReseted.Connect([this] { ShowStats(); });
    const auto show = [this] {
        ShowStats();
        ShowState();
    };
    changes_ += soldier->Updated.Connect(show);
    changes_ += soldier->StatusChanged.Connect([this](const model::Soldier&, SoldierState before) {
        ShowStats(before == SoldierState::Training ? Change::Trained : Change::Celebrated);
    });
    // The squad may be full now, or have a free place again.
    changes_ += PlayersArmy().SoldierStatusChanged.Connect([this] { ShowState(); });
    changes_ += PlayersArmy().EvolutionUpdated.Connect(show);
    ShowStats(isSame ? Change::Celebrated : Change::Quiet);
    ShowState();
}

void SoldierStatsPresenter::ResetSoldier() {
    changes_.Disconnect();
    soldier_.reset();
}

/// Subtracts the bonuses of the soldier's cards, which his parameters in a battle include.
static model::AbstractSoldierData WithoutCardBonuses(model::AbstractSoldierData fighter) {
    const auto takeFrom = [&, cards = fighter.ActiveSkills()](int& number, BaseParameter parameter) {
        number -= model::SoldierUtils::GetParameterTotalIncrease(fighter.Class, cards, {}, parameter);
    };
    takeFrom(fighter.Attack, BaseParameter::Attack);
    takeFrom(fighter.Defense, BaseParameter::Defense);
    takeFrom(fighter.Accuracy, BaseParameter::Accuracy);
    takeFrom(fighter.HealthPoints, BaseParameter::HealthPoints);
    takeFrom(fighter.Speed, BaseParameter::Speed);
    return fighter;
}

void SoldierStatsPresenter::ShowBattleSoldier(const model::AbstractSoldierData& fighter, const Cards& squad) {
    const model::AbstractSoldierData soldier = WithoutCardBonuses(fighter);
    ResetSoldier();
    lastShown_ = 0;
    Stats->UpdateStats(soldier, squad);
    Experience->UpdateView(soldier.Experience, soldier.Grade);
    if (Employment) Employment->Object().SetActive(false);
    StateProgress->Object().SetActive(false);
    EvolutionProgress->Object().SetActive(false);
    ClassPlate->SetActive(true);
    ClassDescription->Text = ui::GetSoldierClassShortDescription(soldier.Class);
}

void SoldierStatsPresenter::ShowStats(Change change) const {
    Stats->UpdateStats(soldier_->Data(), squad_ ? *squad_ : PlayersArmy().ReadyFightersActiveSkills(),
                       change);
    Experience->UpdateView(soldier_->Data().Experience, soldier_->Data().Grade);
}

/// After a battle there is space for only one of these: his healing or training, his evolution, or the description of
/// his class, in this order.
void SoldierStatsPresenter::ShowState() const {
    const SoldierState state = soldier_->State();
    const bool isBusy = state == SoldierState::Healing || state == SoldierState::Training;
    const bool isAfterBattle = !Employment;
    const auto evolution = GetRunningEvolution(soldier_->Id());
    if (Employment) Employment->Object().SetActive(!isBusy);
    ClassPlate->SetActive(!isBusy && !(isAfterBattle && evolution));
    ClassDescription->Text = ui::GetSoldierClassShortDescription(soldier_->Data().Class);
    EvolutionProgress->Object().SetActive(evolution && !(isAfterBattle && isBusy));
    if (evolution) EvolutionProgress->Setup(SettingsForSoldierEvolution(evolution));
    StateProgress->Object().SetActive(isBusy);
    if (isBusy) StateProgress->Setup(SettingsFor(*soldier_));
    else if (Employment) Employment->Show(state);
}

}  // namespace kestrova::soldier_ui
