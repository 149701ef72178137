#include "soldier_ui/battle_end_soldier_details.h"

#include "battle/field/battle_visualizer.h"
#include "engine/templates/register_component.h"
#include "foundation/logger.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/show/skills.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(BattleEndSoldierDetails)

void BattleEndSoldierDetails::Created() {
    Listen(BackButton->Click, &BattleEndSoldierDetails::Close);
    Listen(Switcher->Moved, [this](const std::string& id) { ShowSoldier(std::stoi(id)); });
    Listen(ActiveSkills->SkillSelected, [](const model::SkillPointer& skill) { ui::ShowSkillInfo(skill); });
}

void BattleEndSoldierDetails::Open(std::shared_ptr<battle::Battle> battle, int soldierId) {
    battle_ = std::move(battle);
    std::vector<std::string> squad;
    for (const auto& each : battle_->Result.PlayerSoldiersStateAfterBattle)
        squad.push_back(std::to_string(each.Id));
    Switcher->Initialize(std::move(squad));
    Page->SetActive(true);
    ShowSoldier(soldierId);
}

void BattleEndSoldierDetails::Close() {
    changes_.Disconnect();
    Stats->ResetSoldier();
    Showcase->Hide();
    Page->SetActive(false);
}

void BattleEndSoldierDetails::ShowSoldier(int soldierId) {
    using ui::Loc::GetFormattedTranslation;
    const auto& squad = battle_->Result.PlayerSoldiersStateAfterBattle;
    const auto found = std::ranges::find(squad, soldierId, &model::SoldierBattleResultData::Id);
    if (found == squad.end()) return;
    Switcher->SetCurrentObject(std::to_string(soldierId));
    Identity->Show(*found);
    Deeds->Text = GetFormattedTranslation("TroopersListScreen", "KillsCount", found->KillsReward) + ", " +
                  GetFormattedTranslation("Hints", "ExperienceHint", found->ExperienceReward);

    // A battle report shows the soldier as he was after that battle.
    const bool isPast = battle_->Settings().IsReport();
    auto* const player = GameContext::Find<model::Player>();
    const auto soldier = player && !isPast ? player->Army.GetSoldier(soldierId) : nullptr;
    if (player && !isPast && !soldier)
        Logger::LogWarning(Format("Can't find soldier with Id:{0}", soldierId), DebugGroup::BATTLE);
    const bool wasWounded = isPast && found->WoundName != WoundName::None;
    WoundType->Text = wasWounded ? ui::GetWoundName(found->WoundName) : "";
    // The battle's result has the soldier's cards, but doesn't say whether his level unlocks their slots.
    if (soldier) ActiveSkills->Initialize(soldier->Data().ActiveSkillSlots(), player->Army.Evolution());
    else ActiveSkills->Initialize(found->ActiveSkillSlots());
    changes_.Disconnect();
    // The cards of the whole squad, including soldiers who are wounded now.
    SoldierStatsPresenter::Cards cards;
    for (const model::SoldierBattleResultData& each : squad)
        for (model::SkillPointer& card : each.ActiveSkills()) cards.push_back(std::move(card));
    if (soldier) {
        Stats->SetSoldier(soldier, std::move(cards));
        const auto takeOver = [this, soldier] { UpdateBattleResult(*soldier); };
        changes_ = soldier->StatusChanged.Connect(takeOver);
        changes_ += player->Army.EvolutionUpdated.Connect(takeOver);
    } else {
        Stats->ShowBattleSoldier(*found, cards);
    }
    using SoldierAssembler::AvatarState;
    Showcase->Show(*found, found->IsDead ? AvatarState::Wounded : AvatarState::Normal);
}

/// Updates the battle's result when the soldier has been healed or promoted while this page is open.
void BattleEndSoldierDetails::UpdateBattleResult(const model::Soldier& soldier) const {
    const model::SoldierData& now = soldier.Data();
    if (now.Wound->Name() == WoundName::None) battle_->Result.HealSoldier(soldier.Id());
    auto& squad = battle_->Result.PlayerSoldiersStateAfterBattle;
    const auto entry = std::ranges::find(squad, soldier.Id(), &model::SoldierBattleResultData::Id);
    if (entry == squad.end() || entry->Grade == now.Grade) return;
    entry->Grade = now.Grade;
    entry->Accuracy = now.Accuracy;
    entry->Attack = now.Attack;
    entry->Defense = now.Defense;
    entry->Speed = now.Speed;
    entry->HealthPoints = entry->MaxHealth = now.HealthPoints;
    Identity->Show(*entry);
}

}  // namespace kestrova::soldier_ui

namespace kestrova::ui {

using soldier_ui::BattleEndSoldierDetails;

void ShowSoldierAfterBattle(int soldierId) {
    if (const auto details = Engine::Get().Find<BattleEndSoldierDetails>())
        details->Open(battle::BattleVisualizer::Instance()->CurrentBattle(), soldierId);
}

bool HideSoldierAfterBattle() {
    const auto details = Engine::Get().Find<BattleEndSoldierDetails>();
    if (!details || !details->IsOpen()) return false;
    details->Close();
    return true;
}

}  // namespace kestrova::ui
