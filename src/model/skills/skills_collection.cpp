#include "model/skills/skills_collection.h"

#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/logger.h"

#include <map>

namespace kestrova::model {

const std::shared_ptr<SkillSlot>* SkillsCollection::Find(int index) const {
    const auto found = std::ranges::find_if(slots_, [&](const auto& slot) { return slot->Index == index; });
    return found == slots_.end() ? nullptr : &*found;
}
SkillSlot& SkillsCollection::GetSlot(int index) const {
    if (const auto* slot = Find(index)) return **slot;
    throw InvalidOperationError(Format("There is no slot with index {0} in SkillCollection", index));
}
bool SkillsCollection::IsSlotEmpty(int index) const {
    const auto* slot = Find(index);
    return !slot || (*slot)->IsEmpty();
}
std::vector<SkillPointer> SkillsCollection::Skills() const {
    std::vector<SkillPointer> skills;
    for (const auto& slot : slots_)
        if (!slot->IsEmpty()) skills.push_back(slot->Skill());
    return skills;
}

std::vector<int> SkillsCollection::SlotsWaitingForSkill() const {
    std::vector<int> indices;
    waiting_.ApplyTo(indices);
    return indices;
}
void SkillsCollection::LockSlotWaitingForSkill(int index, const Pending& order) {
    waiting_.ReapplyUntil(order, [index](std::vector<int>& indices) { indices.push_back(index); });
}

void SkillsCollection::Update(model::SkillSlots slots) {
    Logger::Log("UpdateSkillCollection", DebugGroup::SKILLS);
    pending_.ApplyTo(slots);
    slots_ = std::move(slots);
    IsStateChanged = false;
    Changed.Raise();
}

void SkillsCollection::KeepArrangementUntil(const Pending& order) {
    IsStateChanged = false;
    std::map<int, SkillPointer> cards;
    for (const auto& slot : slots_) cards[slot->Index] = slot->Skill();
    pending_.ReapplyUntil(order, [cards](const model::SkillSlots& slots) {
        for (const auto& slot : slots) {
            const auto kept = cards.find(slot->Index);
            if (kept == cards.end()) continue;
            const SkillPointer& card = kept->second;
            if (!card) slot->SetSkill(nullptr);
            else if (slot->IsEmpty() || !(*slot->Skill() == *card)) slot->SetSkill(card->Clone());
        }
    });
}
void SkillsCollection::Put(const SkillPointer& card, const Pending& order) {
    pending_.Apply(slots_, order, [card](const model::SkillSlots& slots) {
        const auto free = std::ranges::find_if(slots, [](const auto& slot) { return slot->IsEmpty(); });
        if (free != slots.end()) (*free)->SetSkill(card->Clone());
    });
    Changed.Raise();
}

SkillSlot& SkillsCollection::UpdateSlot(const SkillSlot& source) {
    SkillSlot& slot = GetSlot(source.Index);
    slot.SetSkill(source.Skill() ? source.Skill()->Clone() : nullptr);
    auto* active = dynamic_cast<ActiveSkillSlot*>(&slot);
    const auto* activeSource = dynamic_cast<const ActiveSkillSlot*>(&source);
    if (active && activeSource) active->State = activeSource->State;
    Changed.Raise();
    return slot;
}

SkillSlot& SkillsCollection::UpdateSkill(const SkillSlot& source) {
    SkillSlot& slot = GetSlot(source.Index);
    if (slot.IsEmpty() || source.IsEmpty() || slot.Skill()->Name() != source.Skill()->Name()) {
        Logger::LogError("Can't Update skill.", DebugGroup::SKILLS);
        return slot;
    }
    slot.Skill()->Update(source.Skill()->Weight(), source.Skill()->Grade());
    Changed.Raise();
    return slot;
}

void SkillsCollection::RaiseEquippedIfActive(const SkillSlot& slot) {
    if (dynamic_cast<const ActiveSkillSlot*>(&slot)) SkillEquipped.Raise();
}

bool SkillsCollection::TryMoveSkill(SkillSlot& from, SkillSlot& to) {
    if (from.Index == to.Index) return false;
    Logger::Log(Format("TryMoveSkill from {0} to {1}", from.Index, to.Index), DebugGroup::SKILLS);
    if (!to.IsEmpty()) {
        Logger::LogWarning(
            Format("Unable to place skill to slot with index {0} because is not empty.", to.Index),
            DebugGroup::SKILLS);
        return false;
    }
    to.SetSkill(from.RemoveSkill());
    IsStateChanged = true;
    RaiseEquippedIfActive(to);
    Changed.Raise();
    return true;
}

void SkillsCollection::SwapSkills(SkillSlot& first, SkillSlot& second) {
    SkillPointer card = first.RemoveSkill();
    first.SetSkill(second.RemoveSkill());
    second.SetSkill(std::move(card));
    RaiseEquippedIfActive(first);
    RaiseEquippedIfActive(second);
    Changed.Raise();
}

SkillsMergeResult SkillsCollection::Merge(SkillSlot& source, SkillSlot& destination) {
    Logger::Log("TryMerge skills", DebugGroup::SKILLS);
    SkillsMergeResult result{.SourceSlotPreviousState = source.Clone(),
                             .DestinationSlotPreviousState = destination.Clone()};
    result.Type = destination.Skill()->Merge(*source.Skill());
    IsStateChanged = true;  // also after a failed merge, because the screens then swap the two cards
    if (result.Type == SkillsMergeResultType::Full) source.RemoveSkill();
    else if (result.Type != SkillsMergeResultType::Partial) return result;
    SkillMerged.Raise({source, destination});
    RaiseEquippedIfActive(destination);
    Changed.Raise();
    return result;
}

}  // namespace kestrova::model
