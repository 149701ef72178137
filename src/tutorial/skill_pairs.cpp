#include "tutorial/skill_pairs.h"

#include "configuration/game_config_provider.h"
#include "model/player/player.h"

namespace kestrova::tutorial {

using model::ActiveSkillSlot;
using model::SkillSlot;
using model::SkillSlots;

namespace {

const ActiveSkillSlot* AsActive(const std::shared_ptr<SkillSlot>& slot) {
    return dynamic_cast<const ActiveSkillSlot*>(slot.get());
}
const SkillSlots& SlotsOf(const model::Soldier& soldier) { return soldier.SkillsCollection.SkillSlots(); }

/// True if the slot holds a card that the soldier may equip at his class and level.
bool CanUse(const model::Soldier& soldier, const SkillSlot& slot) {
    const model::SoldierData& data = soldier.Data();
    return !slot.IsEmpty() &&
           GameConfigProvider().CanAssignSkill(data.Class, data.Level, slot.Skill()->Name());
}

enum class SlotKind : std::uint8_t { Passive, Active };
SlotPair FindCardsToMergeIn(const model::Soldier& soldier, SlotKind kind) {
    const SkillSlots& slots = SlotsOf(soldier);
    for (const auto& slot : slots) {
        if (!CanUse(soldier, *slot) || bool(AsActive(slot)) != (kind == SlotKind::Active)) continue;
        const auto twin = std::ranges::find_if(slots, [&](const auto& other) {
            return other != slot && !other->IsEmpty() && other->Skill()->Name() == slot->Skill()->Name();
        });
        if (twin == slots.end()) continue;
        if (kind == SlotKind::Active) return SlotsToJoin{(*twin)->Index, slot->Index};
        return SlotsToJoin{slot->Index, (*twin)->Index};
    }
    return {};
}

/// The first passive card among `cards` that the soldier can equip, and his first active slot that is unlocked and
/// empty.
SlotPair FindCardForActiveSlot(const SkillSlots& cards, const model::Soldier& soldier) {
    const auto card = std::ranges::find_if(
        cards, [&](const auto& each) { return CanUse(soldier, *each) && !AsActive(each); });
    const auto place = std::ranges::find_if(SlotsOf(soldier), [](const auto& each) {
        const ActiveSkillSlot* const active = AsActive(each);
        return active && active->IsEmpty() && active->State == SlotState::Unlocked;
    });
    if (card == cards.end() || place == SlotsOf(soldier).end()) return {};
    return SlotsToJoin{(*card)->Index, (*place)->Index};
}

}  // namespace

SlotPair FindCardsToMerge(const model::Soldier& soldier) {
    const SlotPair active = FindCardsToMergeIn(soldier, SlotKind::Active);
    return active ? active : FindCardsToMergeIn(soldier, SlotKind::Passive);
}
SlotPair FindPairToEquip(const model::Soldier& soldier) {
    const SlotPair twins = FindCardsToMergeIn(soldier, SlotKind::Active);
    return twins ? twins : FindCardForActiveSlot(SlotsOf(soldier), soldier);
}
SlotPair FindPairFromArsenal(const model::Soldier& soldier) {
    const model::Army& army = model::ThePlayer().Army;
    return FindCardForActiveSlot(army.Arsenal.SkillsCollection.SkillSlots(), soldier);
}

std::optional<int> FindSkillToTap(const model::Soldier& soldier) {
    std::optional<int> carried, used;
    for (const auto& slot : SlotsOf(soldier)) {
        if (slot->IsEmpty()) continue;
        const ActiveSkillSlot* const active = AsActive(slot);
        if (active && active->State == SlotState::Unlocked) used = slot->Index;
        if (!active && !carried) carried = slot->Index;
    }
    return used ? used : carried;
}

std::vector<int> EmptyPassiveSlots(const model::Soldier& soldier) {
    std::vector<int> empty;
    for (const auto& slot : SlotsOf(soldier))
        if (slot->IsEmpty() && !AsActive(slot)) empty.push_back(slot->Index);
    return empty;
}

}  // namespace kestrova::tutorial
