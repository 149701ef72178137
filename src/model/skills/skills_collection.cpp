#include "model/skills/skills_collection.h"

#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/logger.h"

#include <algorithm>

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

void SkillsCollection::Update(model::SkillSlots slots) {
    slots_ = std::move(slots);
    slotsWaitingForSkill_.clear();
    IsStateChanged = false;
    Changed.Raise();
}

SkillSlot& SkillsCollection::UpdateSlot(const SkillSlot& source) {
    SkillSlot& slot = GetSlot(source.Index);
    const auto waiting = std::ranges::find(slotsWaitingForSkill_, source.Index);
    if (waiting != slotsWaitingForSkill_.end()) slotsWaitingForSkill_.erase(waiting);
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

void SkillsCollection::TellIfEquipped(const SkillSlot& slot) {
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
    TellIfEquipped(to);
    Changed.Raise();
    return true;
}

void SkillsCollection::SwapSkills(SkillSlot& first, SkillSlot& second) {
    SkillPointer card = first.RemoveSkill();
    first.SetSkill(second.RemoveSkill());
    second.SetSkill(std::move(card));
    TellIfEquipped(first);
    TellIfEquipped(second);
    Changed.Raise();
}

SkillsMergeResult SkillsCollection::Merge(SkillSlot& source, SkillSlot& destination) {
    Logger::Log("TryMerge skills", DebugGroup::SKILLS);
    SkillsMergeResult result{.SourceSlotPreviousState = source.Clone(),
                             .DestinationSlotPreviousState = destination.Clone()};
    result.Type = destination.Skill()->Merge(*source.Skill());
    IsStateChanged = true;  // after a failed merge the screens swap the cards
    if (result.Type == SkillsMergeResultType::Full) source.RemoveSkill();
    else if (result.Type != SkillsMergeResultType::Partial) return result;
    SkillMerged.Raise({source, destination});
    TellIfEquipped(destination);
    Changed.Raise();
    return result;
}

}  // namespace kestrova::model
