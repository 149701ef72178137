#include "configuration/document/soldier_config.h"
#include "configuration/skill_merge.h"
#include "foundation/collections.h"
#include "foundation/constants.h"
#include "local_server/army.h"
#include "local_server/endpoint.h"
#include "local_server/progress.h"
#include "local_server/soldiers.h"

#include <map>

namespace kestrova::local_server {

using namespace networking;
using configuration::SkillDropConfig;

// Most operations on a card exist twice: for a soldier's slot (…OfSoldier) and for the arsenal (…OfArsenal).

namespace {

SkillSlotDTO& SoldierSlot(Call& call, int soldierId, int index) {
    SkillSlotDTO* slot = FindSlot(call.FindSoldier(soldierId)->SkillSlots, index);
    if (!slot) throw Refusal(ApiErrorCode::InvalidSlotIndex);
    return *slot;
}

SkillSlotDTO& ArsenalSlot(Call& call, int index) {
    SkillSlotDTO* slot = FindSlot(call.Player.Arsenal->OccupiedSlots, index);
    if (!slot) throw Refusal(ApiErrorCode::InvalidSlotIndex);
    return *slot;
}

SkillSlotOperationDTO MakeAnswer(const Call& call, const SkillSlotDTO& slot) {
    auto answer = call.AnswerWithBalance<SkillSlotOperationDTO>();
    answer.Slot = slot;
    return answer;
}

SkillData& CardIn(SkillSlotDTO& slot, ApiErrorCode refusal) {
    if (!slot.Entity) throw Refusal(refusal, "The slot is empty.");
    if (slot.Entity->IsInEvolution) throw Refusal(refusal, "The card evolves.");
    return *slot.Entity;
}

/// The cards that a purchase for this soldier may bring: those of his class and level. Until the player has finished
/// the lesson about cards, it is always a second copy of the weapon that the soldier holds.
std::vector<SkillDropConfig> AvailableSkillsFor(const Call& call, const SoldierDTO& soldier) {
    const auto& config = call.Rules.GetSoldierClassConfig(soldier.Class);
    if (IsLessonLeft(call, "9_Items") && config.TutorialPredefinedSkills)
        return {config.TutorialPredefinedSkills->front()};
    std::vector<SkillDropConfig> choice = config.AvailableSkills;
    std::erase_if(choice,
                  [&](const SkillDropConfig& each) { return each.SoldierLevelRequired > soldier.Level; });
    return choice;
}

SkillSlotOperationDTO Buy(Call& call, int soldierId, int index) {
    SkillSlotDTO& slot = SoldierSlot(call, soldierId, index);
    if (slot.Entity || slot.State == SlotState::Locked)
        throw Refusal(ApiErrorCode::CannotBuySkill, "The slot is not free.");
    call.PayStars(call.Rules.NewSkillPrice());
    Random random = call.NewRandom();
    const auto choice = AvailableSkillsFor(call, *call.FindSoldier(soldierId));
    const SkillDropConfig* drawn =
        SelectWeightedRandom(choice, [](const SkillDropConfig& each) { return each.DropWeight; }, random);
    if (!drawn) throw Refusal(ApiErrorCode::CannotBuySkill, "There is no card for him.");
    slot.Entity = MakeCard(drawn->Skill, call.Rules.GetMinLevelForGrade(drawn->Grade), call.Rules);
    return MakeAnswer(call, slot);
}

SkillSlotOperationDTO Sell(Call& call, SkillSlotDTO& slot) {
    const SkillData& card = CardIn(slot, ApiErrorCode::CannotSellSkill);
    call.Reward({.SkillPoints = call.Rules.GetSellPrice(card.Grade, card.Value)});
    slot.Entity.reset();
    return MakeAnswer(call, slot);
}
SkillSlotOperationDTO SellOfSoldier(Call& call, int soldierId, int index) {
    return Sell(call, SoldierSlot(call, soldierId, index));
}
SkillSlotOperationDTO SellOfArsenal(Call& call, int index) {
    const SkillSlotOperationDTO answer = Sell(call, ArsenalSlot(call, index));
    std::erase_if(call.Player.Arsenal->OccupiedSlots,
                  [&](const SkillSlotDTO& each) { return each.Index == index; });
    ++call.Player.Arsenal->FreeSlotsCount;
    return answer;
}

SkillSlotOperationDTO LevelUp(Call& call, SkillSlotDTO& slot) {
    SkillData& card = CardIn(slot, ApiErrorCode::CannotUpSkillLevel);
    const int level = call.Rules.GetLevel(card.Grade, card.Value);
    if (level >= call.Rules.GetMaxLevelForGrade(card.Grade))
        throw Refusal(ApiErrorCode::CannotUpSkillLevel, "The grade ends here.");
    call.PayStars(call.Rules.GetLevelUpPrice(card.Grade, card.Value));
    card.Value = call.Rules.GetPoints(level + 1);
    return MakeAnswer(call, slot);
}
SkillSlotOperationDTO LevelUpOfSoldier(Call& call, int soldierId, int index) {
    return LevelUp(call, SoldierSlot(call, soldierId, index));
}
SkillSlotOperationDTO LevelUpOfArsenal(Call& call, int index) {
    return LevelUp(call, ArsenalSlot(call, index));
}

SkillData& CardForGradeUp(const Call& call, SkillSlotDTO& slot, ApiErrorCode refusal) {
    SkillData& card = CardIn(slot, refusal);
    if (IsLast(card.Grade) ||
        call.Rules.GetLevel(card.Grade, card.Value) < call.Rules.GetMaxLevelForGrade(card.Grade))
        throw Refusal(refusal, "The card has not reached the end of its grade.");
    return card;
}

SkillSlotOperationDTO GradeUp(Call& call, SkillSlotDTO& slot) {
    SkillData& card = CardForGradeUp(call, slot, ApiErrorCode::CannotUpSkillGrade);
    call.Pay(call.Rules.GetGradeUpPrice(card.Grade));
    RaiseGrade(call, card);
    return MakeAnswer(call, slot);
}
SkillSlotOperationDTO GradeUpOfSoldier(Call& call, int soldierId, int index) {
    return GradeUp(call, SoldierSlot(call, soldierId, index));
}
SkillSlotOperationDTO GradeUpOfArsenal(Call& call, int index) {
    return GradeUp(call, ArsenalSlot(call, index));
}

ArmyOperationDTO StartGradeUp(Call& call, SkillSlotDTO& slot) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotStartGradeUpSkill;
    SkillData& card = CardForGradeUp(call, slot, refusal);
    if (IsEvolving(call)) throw Refusal(refusal, "Another evolution runs.");
    card.IsInEvolution = true;
    const Ref<SkillEvolutionDTO> evolution = New<SkillEvolutionDTO>();
    evolution->Timer = StartedTimer(call.Rules.GetGradeUpTime(card.Grade), call.Now);
    call.Player.Army->Evolution = evolution;
    return MakeArmyAnswer(call);
}
ArmyOperationDTO StartGradeUpOfSoldier(Call& call, int soldierId, int index) {
    return StartGradeUp(call, SoldierSlot(call, soldierId, index));
}
ArmyOperationDTO StartGradeUpOfArsenal(Call& call, int index) {
    return StartGradeUp(call, ArsenalSlot(call, index));
}

using Cards = std::vector<SkillData>;

Cards CardsIn(const std::vector<SkillSlotDTO>& slots) {
    Cards cards;
    for (const SkillSlotDTO& each : slots)
        if (each.Entity) cards.push_back(*each.Entity);
    return cards;
}

std::map<SkillName, std::int64_t> CountPoints(const Cards& cards) {
    std::map<SkillName, std::int64_t> points;
    for (const SkillData& each : cards) points[each.Name] += each.Value;
    return points;
}

/// Removes from both lists the cards that they have in common.
void RemoveCommon(Cards& some, Cards& others) {
    std::erase_if(some, [&](const SkillData& card) {
        const auto same = std::ranges::find(others, card);
        if (same == others.end()) return false;
        others.erase(same);
        return true;
    });
}

/// Whether merging cards can turn `before` into `after`. Tries at most `tries` merges, which is enough: the client
/// reports each merge.
bool CanMergeInto(Cards before, Cards after, const GameConfigProvider& rules, int& tries) {
    RemoveCommon(before, after);
    if (before.empty() || after.empty()) return before.empty() && after.empty();
    const auto isLighter = [](const SkillData& card, const SkillData& other) {
        return std::pair(card.Value, card.Grade) < std::pair(other.Value, other.Grade);
    };
    for (std::size_t first = 0; first < before.size(); ++first)
        for (std::size_t second = first + 1; second < before.size(); ++second) {
            const auto [lighter, heavier] = std::minmax(before[first], before[second], isLighter);
            if (CheckMerge(heavier, lighter, rules) != configuration::SkillMerge::Possible) continue;
            if (--tries < 0) return false;
            Cards merged = before;
            SkillData &card = merged[first], &other = merged[second];
            if (MergeCards(card, other, rules)) merged.erase(merged.begin() + std::ptrdiff_t(second));
            // Nothing was merged, because one of the cards was full.
            else if (card == before[first] || card == before[second]) continue;
            if (CanMergeInto(std::move(merged), after, rules, tries)) return true;
        }
    return false;
}

/// Whether the soldier may carry these cards: his class and level allow them, or he had them before.
bool CanCarry(const Call& call, const SoldierDTO& soldier, const Cards& cards) {
    const Cards before = CardsIn(soldier.SkillSlots);
    return std::ranges::all_of(cards, [&](const SkillData& card) {
        return call.Rules.CanAssignSkill(soldier.Class, soldier.Level, card.Name) ||
               std::ranges::count(cards, card.Name, &SkillData::Name) <=
                   std::ranges::count(before, card.Name, &SkillData::Name);
    });
}

/// Stores the slots of a soldier and the arsenal after the player has moved or merged cards. Throws a Refusal if moving
/// and merging can't have this result.
void Synchronize(Call& call, int soldierId, const std::vector<SkillSlotDTO>& sent) {
    constexpr ApiErrorCode refusal = ApiErrorCode::SkillSlotsCollectionInvalid;
    SoldierDTO& soldier = *call.FindSoldier(soldierId);
    ArsenalDTO& arsenal = *call.Player.Arsenal;
    const int slotsCount = int(arsenal.OccupiedSlots.size()) + arsenal.FreeSlotsCount;
    // Comparing thousands of cards would take seconds, in which all other players wait.
    if (sent.size() > std::size_t(slotsCount) + soldier.SkillSlots.size()) throw Refusal(refusal);
    Cards before = CardsIn(arsenal.OccupiedSlots), carried;
    std::ranges::copy(CardsIn(soldier.SkillSlots), std::back_inserter(before));
    std::vector<SkillSlotDTO> filled = sent;
    for (SkillSlotDTO& each : filled) {
        if (!each.Entity) throw Refusal(refusal);
        // The client may not know yet that this card's evolution has ended.
        if (each.Entity->IsInEvolution && std::ranges::count(before, *each.Entity) == 0)
            RaiseGrade(call, *each.Entity);
        if (each.Index < Constants::ArsenalSlotsStartIndex) carried.push_back(*each.Entity);
    }
    const Cards after = CardsIn(filled);
    if (CountPoints(before) != CountPoints(after)) throw Refusal(ApiErrorCode::SkillsServerClientMismatch);
    int tries = 10'000;
    if (!CanMergeInto(before, after, call.Rules, tries) || !CanCarry(call, soldier, carried))
        throw Refusal(refusal);

    arsenal.OccupiedSlots.clear();
    for (SkillSlotDTO& each : soldier.SkillSlots) each.Entity.reset();
    for (const SkillSlotDTO& each : filled) {
        if (each.Index >= Constants::ArsenalSlotsStartIndex && !FindSlot(arsenal.OccupiedSlots, each.Index)) {
            arsenal.OccupiedSlots.push_back(each);
            continue;
        }
        SkillSlotDTO* slot = FindSlot(soldier.SkillSlots, each.Index);
        if (!slot || slot->Entity || slot->State == SlotState::Locked)
            throw Refusal(ApiErrorCode::SkillSlotsCollectionInvalid);
        slot->Entity = each.Entity;
    }
    arsenal.FreeSlotsCount = slotsCount - int(arsenal.OccupiedSlots.size());
    if (arsenal.FreeSlotsCount < 0) throw Refusal(ApiErrorCode::SkillSlotsCollectionInvalid);
}

Ref<PlayerDTO> UnlockExtraSlots(Call& call) {
    if (call.Player.Army->IsArsenalExtraSlotsUnlocked)
        throw Refusal(ApiErrorCode::CannotUnlockArsenalExtraSlots);
    call.Pay(call.Rules.GetArsenalExtraSlotsPrice());
    UnlockArsenalExtraSlots(call);
    return call.MakePlayerAnswer();
}

SkillSlotDTO CollectTemporary(Call& call, int index) {
    ArsenalDTO& arsenal = *call.Player.Arsenal;
    if (index < 0 || index >= int(arsenal.TemporarySkills.size()) || arsenal.FreeSlotsCount <= 0)
        throw Refusal(ApiErrorCode::CannotCollectArsenalTemporarySkill);
    PutIntoArsenal(arsenal, arsenal.TemporarySkills[std::size_t(index)].Item);
    arsenal.TemporarySkills.erase(arsenal.TemporarySkills.begin() + index);
    return arsenal.OccupiedSlots.back();
}

const EndpointTable table = {
    Row("POST", "/api/soldiers/{id}/slots/{slot}/buyskill", Buy),
    Row("POST", "/api/soldiers/{id}/slots/{slot}/sellskill", SellOfSoldier),
    Row("POST", "/api/army/arsenal/slots/{slot}/sellskill", SellOfArsenal),
    Row("POST", "/api/soldiers/{id}/slots/{slot}/upskilllevel", LevelUpOfSoldier),
    Row("POST", "/api/army/arsenal/slots/{slot}/upskilllevel", LevelUpOfArsenal),
    Row("POST", "/api/soldiers/{id}/slots/{slot}/gradeup", GradeUpOfSoldier),
    Row("POST", "/api/army/arsenal/slots/{slot}/gradeup", GradeUpOfArsenal),
    Row("POST", "/api/soldiers/{id}/slots/{slot}/gradeup/start", StartGradeUpOfSoldier),
    Row("POST", "/api/army/arsenal/slots/{slot}/gradeup/start", StartGradeUpOfArsenal),
    Row("POST", "/api/soldiers/{id}/skills/synchronize", Synchronize),
    Row("POST", "/api/army/arsenal/slots/unlockextra", UnlockExtraSlots),
    Row("POST", "/api/army/arsenal/temporary/{index}/collect", CollectTemporary),
};

}  // namespace

}  // namespace kestrova::local_server
