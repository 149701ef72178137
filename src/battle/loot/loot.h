#pragma once

#include "battle/squads/battle_soldier.h"
#include "foundation/game/player_reward.h"

namespace kestrova::battle {

/// What an enemy drops when he is killed.
struct LootReward {
    Money MoneyReward{};
    int SkillPointsReward = 0;
    std::vector<SkillData> SkillsReward{};
};

/// Divides the reward of a wave between its enemies, who drop it when they are killed. The player already owns the
/// reward: collecting it is only an animation.
class Loot {
public:
    Loot() = default;  // empty, for replays
    explicit Loot(const PlayerReward& reward);

    /// Takes the soldier's share out of the loot. The last soldier drops all that is left.
    LootReward CollectLootForKilledSoldier(const BattleSoldier& soldier, bool isLastSoldier);

private:
    LootReward left_;
};

}  // namespace kestrova::battle
