#pragma once

#include <optional>
#include <vector>

namespace kestrova::model {
class Soldier;
}

/// Which cards a lesson shows: slots by their numbers.
namespace kestrova::tutorial {

struct SlotsToJoin {
    int From, To;
    bool operator==(const SlotsToJoin&) const = default;
};
using SlotPair = std::optional<SlotsToJoin>;

/// Two equal cards; if one of them is used in battle, the other comes to it.
SlotPair FindTwins(const model::Soldier& soldier);
/// The twin of a card that is used in battle, else his first card and a free place in battle.
SlotPair FindPairToEquip(const model::Soldier& soldier);
SlotPair FindPairFromArsenal(const model::Soldier& soldier);

/// The last card that is used in battle, else the first that he carries.
std::optional<int> FindSkillToTap(const model::Soldier& soldier);
std::vector<int> EmptyPassiveSlots(const model::Soldier& soldier);

}  // namespace kestrova::tutorial
