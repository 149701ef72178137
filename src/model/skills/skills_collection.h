#pragma once

#include "model/pending.h"
#include "records/skill.h"

namespace kestrova::model {

struct SkillsMergeResult {
    SkillsMergeResultType Type{};
    // Copies of how the slots were.
    std::shared_ptr<const SkillSlot> SourceSlotPreviousState, DestinationSlotPreviousState;
};

struct SkillMergeEventArgs {
    const SkillSlot& DraggedSkillSlot;
    const SkillSlot& DestinationSkillSlot;
    SkillsMergeResultType SkillsMergeResultType() const {
        return DraggedSkillSlot.IsEmpty() ? model::SkillsMergeResultType::Full
                                          : model::SkillsMergeResultType::Partial;
    }
};

/// The slots of a soldier or of the arsenal. Cards are moved here at once; the server learns of it later.
class SkillsCollection {
public:
    Event<> Changed;
    Event<const SkillMergeEventArgs&> SkillMerged;
    Event<> SkillEquipped;  // a card came into an active slot

    bool IsStateChanged = false;  // the server does not know yet how the cards lie

    const model::SkillSlots& SkillSlots() const { return slots_; }
    std::vector<SkillPointer> Skills() const;
    SkillSlot& GetSlot(int index) const;  // none: InvalidOperationError
    bool IsSlotEmpty(int index) const;    // also where there is none

    /// Slots for which a bought card is on its way.
    std::vector<int> SlotsWaitingForSkill() const;
    void LockSlotWaitingForSkill(int index, const Pending& order);

    // What the server says.
    void Update(model::SkillSlots slots);
    SkillSlot& UpdateSlot(const SkillSlot& source);   // takes its card and state
    SkillSlot& UpdateSkill(const SkillSlot& source);  // takes points and grade, if the card is the same

    // What the server has not told yet, until it has carried out the order.
    void Keep(const Pending& order);                           // how the cards lie now
    void Put(const SkillPointer& card, const Pending& order);  // where there is room

    // What the player does; the slots may be of other collections, too.
    bool TryMoveSkill(SkillSlot& from, SkillSlot& to);
    void SwapSkills(SkillSlot& first, SkillSlot& second);
    SkillsMergeResult Merge(SkillSlot& source, SkillSlot& destination);

private:
    const std::shared_ptr<SkillSlot>* Find(int index) const;
    void TellIfEquipped(const SkillSlot& slot);

    model::SkillSlots slots_;
    PendingChanges<model::SkillSlots> pending_;
    PendingChanges<std::vector<int>> waiting_;
};

}  // namespace kestrova::model
