#include "players/career/cards.h"

#include "configuration/document/skill_config.h"
#include "foundation/constants.h"
#include "local_server/soldiers.h"

namespace kestrova::career {

using namespace networking;
using Slots = std::vector<SkillSlotDTO>;

static double WorthOf(const SkillData& card, const GameConfigProvider& rules) {
    const int level = rules.GetLevel(card.Grade, card.Value);
    if (!IsWeapon(card.Name)) return level + 5 * int(card.Grade);
    const auto& weapon = rules.GetSkillPresentationConfig(card.Name);
    return 0.01 * weapon.GetDamage(level) * weapon.GetAmmo(level) * weapon.GetAccuracy(level) *
           (1 + 0.08 * weapon.GetRange(level));
}

static void JoinEqual(std::vector<SkillData>& cards, const GameConfigProvider& rules) {
    std::ranges::stable_sort(cards, std::greater(), &SkillData::Value);
    for (std::size_t i = 0; i < cards.size(); ++i)
        for (std::size_t j = i + 1; j < cards.size();)
            if (cards[j].Name == cards[i].Name &&
                cards[i].Value + cards[j].Value <= rules.GetMaxPointsForGrade(cards[i].Grade)) {
                cards[i].Value += cards[j].Value;
                cards.erase(cards.begin() + std::ptrdiff_t(j));
            } else ++j;
}

/// Distributes the soldier's cards and those of the arsenal: the best ones are equipped, the others fill free slots.
static Slots Deal(const Account& me, const SoldierDTO& soldier) {
    const ArsenalDTO& arsenal = *me.Player->Arsenal;
    std::vector<SkillData> cards;
    Slots dealt;
    for (const Slots* slots : {&soldier.SkillSlots, &arsenal.OccupiedSlots})
        for (const SkillSlotDTO& each : *slots)
            // A card in evolution cannot be moved.
            if (each.Entity && each.Entity->IsInEvolution) dealt.push_back(each);
            else if (each.Entity) cards.push_back(*each.Entity);
    JoinEqual(cards, me.Rules);
    std::ranges::stable_sort(cards, std::greater(),
                             [&](const auto& each) { return WorthOf(each, me.Rules); });

    const auto isTaken = [&](int index) { return local_server::FindSlot(dealt, index) != nullptr; };
    const auto put = [&](int index, auto card) {
        if (card == cards.end()) return;
        dealt.push_back({.Index = index, .Entity = *card, .State = SlotState::Unlocked});
        cards.erase(card);
    };
    bool hasWeapon = std::ranges::any_of(
        dealt, [](const SkillSlotDTO& each) { return each.ForActive && IsWeapon(each.Entity->Name); });
    for (const SkillSlotDTO& slot : soldier.SkillSlots) {
        if (!slot.ForActive || slot.State != SlotState::Unlocked || isTaken(slot.Index)) continue;
        const bool isForWeapon = !std::exchange(hasWeapon, true);
        put(slot.Index, std::ranges::find_if(cards, [&](const SkillData& each) {
                return IsWeapon(each.Name) == isForWeapon &&
                       me.Rules.CanAssignSkill(soldier.Class, soldier.Level, each.Name);
            }));
    }
    int room = arsenal.FreeSlotsCount + int(arsenal.OccupiedSlots.size());
    for (int index = Constants::ArsenalSlotsStartIndex; !cards.empty() && room > 0; ++index, --room)
        if (!isTaken(index)) put(index, cards.begin());
    for (const SkillSlotDTO& slot : soldier.SkillSlots)
        if (!slot.ForActive && !isTaken(slot.Index)) put(slot.Index, cards.begin());
    return dealt;
}

static void Arrange(Account& me, const Ref<SoldierDTO>& soldier) {
    const Slots dealt = Deal(me, *soldier);
    const auto isThere = [&](const SkillSlotDTO& card) {
        const bool isHis = card.Index < Constants::ArsenalSlotsStartIndex;
        return std::ranges::any_of(
            isHis ? soldier->SkillSlots : me.Player->Arsenal->OccupiedSlots,
            [&](const auto& each) { return each.Index == card.Index && each.Entity == card.Entity; });
    };
    if (!std::ranges::all_of(dealt, isThere))
        me.TryAndReload("POST", Format("/api/soldiers/{0}/skills/synchronize", soldier->Id), ToJson(dealt));
    for (std::size_t i = me.Player->Arsenal->TemporarySkills.size();
         i > 0 && me.Player->Arsenal->FreeSlotsCount > 0; --i)
        me.TryAndReload("POST", "/api/army/arsenal/temporary/0/collect");
}

void CareForCards(Account& me, int id) {
    Arrange(me, me.Find(id));
    constexpr int most = 40;
    // The weakest card needs its next grade, but another card's evolution is running.
    bool isWeakestReady = false;
    for (int number = 0; number < most && me.Player->SkillPoints >= me.Rules.NewSkillPrice(); ++number) {
        const bool isNew = number % 2 == 0;
        if (!isNew && isWeakestReady) continue;
        // Keeps the soldier alive: `TryAndReload` replaces the profile.
        const Ref<SoldierDTO> soldier = me.Find(id);
        const SkillSlotDTO* chosen = nullptr;
        for (const SkillSlotDTO& each : soldier->SkillSlots) {
            if (each.State == SlotState::Locked || each.Entity.has_value() == isNew) continue;
            if (isNew || (each.ForActive && (!chosen || each.Entity->Value < chosen->Entity->Value)))
                chosen = &each;
        }
        if (!chosen) continue;
        const std::string path = Format("/api/soldiers/{0}/slots/{1}/", id, chosen->Index);
        if (isNew && me.TryAndReload("POST", path + "buyskill")) Arrange(me, me.Find(id));
        else if (!isNew && !me.TryAndReload("POST", path + "upskilllevel"))
            isWeakestReady = !me.TryAndReload("POST", path + "gradeup/start");
    }
}

}  // namespace kestrova::career
