#include "foundation/battle/battle_info.h"

#include "foundation/battle/disposition.h"
#include "foundation/collections.h"
#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(SimulationSpace, SkillInfo)
REGISTER_RECORD_IN(SimulationSpace, FriendSoldierHelpInfo)
REGISTER_RECORD_IN(SimulationSpace, SoldierInfo)
REGISTER_RECORD_IN(SimulationSpace, AirStrikeInfo)
REGISTER_RECORD_IN(SimulationSpace, BattleConsumableAction)
REGISTER_RECORD_IN(SimulationSpace, SquadInfo)
REGISTER_RECORD_IN(SimulationSpace, BattleInfo)

void SoldierInfo::AddSkill(const SkillInfo& skill) {
    Skills.push_back(skill);
    if (StartWeapon == noWeapon && IsWeapon(skill.Name)) StartWeapon = GetSkillWeapon(skill.Name);
}

BattleConsumableAction BattleConsumableAction::Of(int count, int maxRefillsCount) {
    return {.MaxCount = count,
            .CurrentCount = count,
            .MaxRefillsCount = maxRefillsCount,
            .CurrentRefillsCount = 0};
}

void BattleConsumableAction::Consume() {
    if (!CanConsume()) throw InvalidOperationError("Could not consume battle action");
    --CurrentCount;
}

void BattleConsumableAction::Refill() {
    if (!CanRefill()) throw InvalidOperationError("Could not refill battle action");
    ++CurrentRefillsCount;
    CurrentCount = MaxCount;
}

Ref<SquadInfo> SquadInfo::Make(std::string name, kestrova::Camp camp, int gameRating, int pveLevel,
                               const BattleConsumableActionsData& consumables) {
    const Ref<SquadInfo> squad = New<SquadInfo>();
    squad->Name = std::move(name);
    squad->Camp = camp;
    squad->GameRating = gameRating;
    squad->PvELevel = pveLevel;
    squad->HealingAction = BattleConsumableAction::Of(consumables.HealingsCount, 1);
    squad->ResurrectionAction = BattleConsumableAction::Of(consumables.ResurrectionsCount, 1);
    squad->AirStrikeAction = BattleConsumableAction::Of(consumables.AirStrikesCount, 1);
    squad->FriendsSoldiersHelpAction = BattleConsumableAction::Of(consumables.FriendsSoldiersHelpCount, 0);
    return squad;
}

template <class Condition>
SquadInfo::Soldiers SquadInfo::Where(Condition condition) const {
    Soldiers soldiers;
    for (const Ref<SoldierInfo>& each : AllSoldiers)
        if (!each->IsDeleted && condition(*each)) soldiers.push_back(each);
    return soldiers;
}

SquadInfo::Soldiers SquadInfo::GetSoldiers() const {
    return Where([](const SoldierInfo&) { return true; });
}
SquadInfo::Soldiers SquadInfo::GetDeadSoldiers() const {
    return Where([](const SoldierInfo& each) { return each.IsDead; });
}
SquadInfo::Soldiers SquadInfo::GetAliveSoldiers() const {
    return Where([](const SoldierInfo& each) { return !each.IsDead; });
}
SquadInfo::Soldiers SquadInfo::GetWoundedSoldiers() const {
    return Where([](const SoldierInfo& each) { return each.FatalWound != WoundName::None; });
}
SquadInfo::Soldiers SquadInfo::GetUnwoundedSoldiers() const {
    return Where([](const SoldierInfo& each) { return each.FatalWound == WoundName::None; });
}

Money SquadInfo::MoneyBonus() const {
    return Sum(GetDeadSoldiers(), [](const Ref<SoldierInfo>& each) { return each->MoneyBonus; });
}

int SquadInfo::SkillPointsBonus() const {
    int sum = 0;
    for (const Ref<SoldierInfo>& each : GetDeadSoldiers()) sum += each->SkillPointsBonus;
    return sum;
}

int SquadInfo::SoldierXPBonus() const {
    int sum = 0;
    for (const Ref<SoldierInfo>& each : GetDeadSoldiers()) sum += each->SoldierXPBonus;
    return sum;
}

std::vector<SkillData> SquadInfo::SkillRewards() const {
    std::vector<SkillData> rewards;
    for (const Ref<SoldierInfo>& each : GetDeadSoldiers())
        rewards.insert(rewards.end(), each->SkillRewards.begin(), each->SkillRewards.end());
    return rewards;
}

void SquadInfo::AddSoldier(const Ref<SoldierInfo>& soldier) {
    const auto refuse = [](const char* why) {
        throw InvalidOperationError(std::string("Can't add soldier info. ") + why);
    };
    if (soldier->Identity.Camp != Camp) refuse("Soldier camp is different from the squad camp.");
    if (GetSoldier(soldier->Identity)) refuse("Squad already has a soldier with the same identity.");
    if (IsFull()) refuse("Squad is full.");
    AllSoldiers.push_back(soldier);
}

void SquadInfo::AddSoldier(const Ref<SoldierInfo>& soldier, const DispositionManager& disposition) {
    disposition.SetSoldierPosition(*this, *soldier);
    AddSoldier(soldier);
}

void SquadInfo::AddOrReplaceSoldier(const Ref<SoldierInfo>& soldier, const DispositionManager& disposition) {
    if (IsFull()) {
        const Soldiers dead = GetDeadSoldiers();
        if (dead.empty())
            throw InvalidOperationError(
                "Can't add or replace soldier. Squad is full and has no dead soldiers.");
        dead.front()->IsDeleted = true;
    }
    AddSoldier(soldier, disposition);
}

Ref<SoldierInfo> SquadInfo::GetSoldier(SoldierIdentity id) const {
    const Soldiers found = Where([&](const SoldierInfo& each) { return each.Identity == id; });
    return found.empty() ? Ref<SoldierInfo>() : found.front();
}

void SquadInfo::RemoveDeadSoldiers() {
    for (const Ref<SoldierInfo>& each : GetDeadSoldiers()) each->IsDeleted = true;
}

void SquadInfo::ResetDefaultTargets() {
    for (const Ref<SoldierInfo>& each : GetSoldiers()) each->DefaultTarget.reset();
}

BattleConsumableAction& SquadInfo::GetConsumableAction(BattleConsumableName name) {
    switch (name) {
        case BattleConsumableName::Healing: return HealingAction;
        case BattleConsumableName::Resurrection: return ResurrectionAction;
        case BattleConsumableName::AirStrike: return AirStrikeAction;
        case BattleConsumableName::FriendsSoldiersHelp: return FriendsSoldiersHelpAction;
    }
    throw NotImplementedError(Format("The battle consumable {0} is not supported.", name));
}

/// Also counts lent soldiers who were deleted, so that no id is used twice.
SoldierIdentity SquadInfo::GetNextFriendSoldierId() const {
    const auto lent = std::ranges::count_if(
        AllSoldiers, [](const Ref<SoldierInfo>& each) { return each->IsFriendSoldier(); });
    return {.Id = FirstLentId - int(lent), .Camp = Camp};
}

Ref<SquadInfo> BattleInfo::GetSquad(Camp camp) const {
    for (const Ref<SquadInfo>& squad : Squads)
        if (squad->Camp == camp) return squad;
    return {};
}

SquadInfo& BattleInfo::AttackerSquad() const {
    if (const Ref<SquadInfo> squad = GetSquad(Camp::Attacker)) return *squad;
    throw InvalidOperationError("Battle info does not has an attacker squad.");
}

SquadInfo& BattleInfo::DefenderSquad() const {
    if (const Ref<SquadInfo> squad = GetSquad(Camp::Defender)) return *squad;
    throw InvalidOperationError("Battle info does not has a defender squad.");
}

Ref<SoldierInfo> BattleInfo::GetSoldier(SoldierIdentity id) const {
    const Ref<SquadInfo> squad = GetSquad(id.Camp);
    return squad ? squad->GetSoldier(id) : Ref<SoldierInfo>();
}

void BattleInfo::AddSquad(const Ref<SquadInfo>& squad) {
    if (GetSquad(squad->Camp))
        throw InvalidOperationError("The squad " + EnumName(squad->Camp) + " is already exists.");
    Squads.push_back(squad);
}

void BattleInfo::PlaceSquad(const Ref<SquadInfo>& squad, const SquadInfo::Soldiers& soldiers,
                            const DispositionManager& disposition) {
    AddSquad(squad);
    for (const Ref<SoldierInfo>& soldier : soldiers) squad->AddSoldier(soldier);
    disposition.PlaceSquad(*squad);
}

}  // namespace kestrova
