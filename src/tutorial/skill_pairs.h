#pragma once

#include <optional>
#include <vector>

namespace kestrova::model {
class Soldier;
}

/// Finds the skill cards that a lesson asks the player to merge, equip or tap. All slots are given by their index.
namespace kestrova::tutorial {

struct SlotsToJoin {
    int From, To;
    bool operator==(const SlotsToJoin&) const = default;
};
using SlotPair = std::optional<SlotsToJoin>;

/// Finds two equal cards to merge. If one of them is in an active slot, the other is dragged to it.
SlotPair FindCardsToMerge(const model::Soldier& soldier);
/// Finds a card that equals one in an active slot. Without such a card, returns the soldier's first usable card and an
/// empty active slot.
SlotPair FindPairToEquip(const model::Soldier& soldier);
SlotPair FindPairFromArsenal(const model::Soldier& soldier);

/// The slot of the soldier's last active card, or of his first passive card if he has no active one.
std::optional<int> FindSkillToTap(const model::Soldier& soldier);
std::vector<int> EmptyPassiveSlots(const model::Soldier& soldier);

}  // namespace kestrova::tutorial
