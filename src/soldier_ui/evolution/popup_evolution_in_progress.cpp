#include "soldier_ui/evolution/popup_evolution_in_progress.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/errors.h"
#include "model/army/army_news.h"
#include "soldier_ui/soldier_actions.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/payment.h"
#include "ui/show/progress.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(PopupEvolutionInProgress)

namespace {

std::shared_ptr<model::Soldier> SoldierOf(int id) {
    if (auto soldier = PlayersArmy().GetSoldier(id)) return soldier;
    throw InvalidOperationError(Format("Soldier {0} has left the army.", id));
}

/// The soldier who carries the card, or the arsenal.
model::ISkillsCollectionOwner& OwnerOf(const EvolutionCandidate& candidate) {
    if (candidate.SoldierId) return *SoldierOf(*candidate.SoldierId);
    return PlayersArmy().Arsenal;
}

void EvolveAtOnce(const EvolutionCandidate& candidate) {
    if (candidate.SkillSlotId) OwnerOf(candidate).InstantSkillEvolutionRequest(*candidate.SkillSlotId);
    else PlayersArmy().InstantlyGradeUpSoldier(*candidate.SoldierId);
    ui::BlockInputUntilAnswer();
}

void BeginEvolution(const EvolutionCandidate& candidate) {
    if (candidate.SkillSlotId) OwnerOf(candidate).StartSkillEvolution(*candidate.SkillSlotId);
    else PlayersArmy().StartSoldierEvolution(*candidate.SoldierId);
    ui::BlockInputUntilAnswer();
}

}  // namespace

void PopupEvolutionInProgress::Created() {
    Popup::Created();
    Listen(NewEvolution->ButtonClick, [this] {
        Hide();
        ui::RunIfAffordable(NewEvolution->BuyButton->Shown(),
                            [candidate = candidate_] { EvolveAtOnce(candidate); });
    });
    Listen(CurrentEvolution->ButtonClick, [this] {
        Hide();
        const auto evolution = PlayersArmy().Evolution();
        if (!evolution) return BeginEvolution(candidate_);
        ui::RunIfAffordable(evolution->PriceToComplete(), [candidate = candidate_] {
            PlayersArmy().CompleteEvolution();
            BeginEvolution(candidate);  // sent after CompleteEvolution, which ends the running evolution
        });
    });
}

void PopupEvolutionInProgress::Setup(const EvolutionCandidate& candidate) {
    candidate_ = candidate;
    ShowCurrent();
    ShowNew();
}

void PopupEvolutionInProgress::ShowExample() {
    Setup({.SoldierId = PlayersArmy().Soldiers().at(1)->Id()});
    Show();
}

void PopupEvolutionInProgress::ShowCurrent() {
    const auto evolution = PlayersArmy().Evolution();
    const Price price = evolution->PriceToComplete();
    if (const auto* rising = dynamic_cast<const model::SoldierGradeEvolution*>(evolution.get()))
        CurrentEvolution->Setup(*SoldierOf(rising->EvolvingSoldierId), price, evolution);
    else if (const auto skill = model::ArmyNews::GetEvolvingSkill(PlayersArmy()))
        CurrentEvolution->Setup(*skill, price, evolution);
}

void PopupEvolutionInProgress::ShowNew() {
    const GameConfigProvider rules;
    if (candidate_.SkillSlotId) {
        const auto& skill = OwnerOf(candidate_).SkillsCollection.GetSlot(*candidate_.SkillSlotId).Skill();
        if (!skill) throw InvalidOperationError("The card has gone.");  // e.g. sold on another device
        NewEvolution->Setup(*skill, Price::FromMoney(rules.GetGradeUpPrice(skill->Grade())));
    } else {
        const auto soldier = SoldierOf(*candidate_.SoldierId);
        NewEvolution->Setup(*soldier, Price::FromMoney(rules.GetGradeUpPrice(soldier->Data().Grade)));
    }
}

void ShowEvolutionInProgressPopup(const EvolutionCandidate& candidate) {
    ui::ShowPopup<PopupEvolutionInProgress>([&](PopupEvolutionInProgress& popup) { popup.Setup(candidate); });
}

void StartEvolution(const EvolutionCandidate& candidate) {
    if (IsEvolutionActive()) ShowEvolutionInProgressPopup(candidate);
    else BeginEvolution(candidate);
}

void StartSkillEvolution(model::SkillsCollectionsFacade& skills, int slotIndex) {
    if (!IsEvolutionActive()) {
        skills.StartSkillEvolution(slotIndex);
        return ui::BlockInputUntilAnswer();
    }
    const bool isCarried = model::SkillsCollectionsFacade::IsSoldierSlot(slotIndex);
    ShowEvolutionInProgressPopup(
        {isCarried ? std::optional(skills.Soldier.Id) : std::nullopt, std::optional(slotIndex)});
}

}  // namespace kestrova::soldier_ui
