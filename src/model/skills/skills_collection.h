#pragma once

#include "model/pending.h"
#include "records/skill.h"

namespace kestrova::model {

struct SkillsMergeResult {
    SkillsMergeResultType Type{};
    // Copies of the slots before the merge.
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

/// The card slots of a soldier or of the arsenal. When the player moves cards, the slots change immediately, and the
/// server is informed later.
class SkillsCollection {
public:
    Event<> Changed;
    Event<const SkillMergeEventArgs&> SkillMerged;
    Event<> SkillEquipped;  // a card was put into an active slot

    bool IsStateChanged = false;  // true while the server has not been informed of moved cards

    const model::SkillSlots& SkillSlots() const { return slots_; }
    std::vector<SkillPointer> Skills() const;
    SkillSlot& GetSlot(int index) const;  // throws InvalidOperationError if there is no such slot
    bool IsSlotEmpty(int index) const;    // also true if there is no such slot

    /// The indices of slots for which the player has bought a card that the server has not sent yet.
    std::vector<int> SlotsWaitingForSkill() const;
    void LockSlotWaitingForSkill(int index, const Pending& order);

    // Updates from the server.
    void Update(model::SkillSlots slots);
    SkillSlot& UpdateSlot(const SkillSlot& source);  // copies the card and the slot's state
    /// Copies the points and grade if the slot still has the same card
    SkillSlot& UpdateSkill(const SkillSlot& source);

    // Until the request `order` is answered, these changes are also applied to new data from the server.
    void KeepArrangementUntil(const Pending& order);           // keeps the present arrangement of the cards
    void Put(const SkillPointer& card, const Pending& order);  // puts a card into an empty slot

    // The player's actions. The slots may belong to different collections.
    bool TryMoveSkill(SkillSlot& from, SkillSlot& to);
    void SwapSkills(SkillSlot& first, SkillSlot& second);
    SkillsMergeResult Merge(SkillSlot& source, SkillSlot& destination);

private:
    const std::shared_ptr<SkillSlot>* Find(int index) const;
    void RaiseEquippedIfActive(const SkillSlot& slot);

    model::SkillSlots slots_;
    PendingChanges<model::SkillSlots> pending_;
    PendingChanges<std::vector<int>> waiting_;
};

}  // namespace kestrova::model
