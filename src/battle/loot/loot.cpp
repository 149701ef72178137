#include "battle/loot/loot.h"

namespace kestrova::battle {

// Enemies never drop gold (Money.Real).
Loot::Loot(const PlayerReward& reward) : left_{{0, reward.Money.Virtual}, reward.SkillPoints} {
    for (const auto& group : reward.Skills)
        left_.SkillsReward.insert(left_.SkillsReward.end(), group.begin(), group.end());
}

LootReward Loot::CollectLootForKilledSoldier(const BattleSoldier& soldier, bool isLastSoldier) {
    if (isLastSoldier) return std::exchange(left_, {});
    // Not more than is left: a lost wave has no reward, although its enemies carry some.
    LootReward share{{0, std::min(soldier.Money.Virtual, left_.MoneyReward.Virtual)},
                     std::min(soldier.SkillPoints, left_.SkillPointsReward)};
    left_.MoneyReward.Virtual -= share.MoneyReward.Virtual;
    left_.SkillPointsReward -= share.SkillPointsReward;
    for (const SkillData& card : soldier.Skills) {
        const auto found = std::ranges::find(left_.SkillsReward, card.Name, &SkillData::Name);
        if (found == left_.SkillsReward.end()) continue;
        share.SkillsReward.push_back(*found);
        left_.SkillsReward.erase(found);
    }
    return share;
}

}  // namespace kestrova::battle
