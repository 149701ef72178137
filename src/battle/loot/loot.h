#pragma once

#include "battle/squads/battle_soldier.h"
#include "foundation/game/player_reward.h"

namespace kestrova::battle {

/// What somebody leaves behind.
struct LootReward {
    Money MoneyReward{};
    int SkillPointsReward = 0;
    std::vector<SkillData> SkillsReward{};
};

/// What the enemies of a wave drop: together exactly what the wave brings. It is the player's already, and only seen here.
class Loot {
public:
    Loot() = default;  // of a replay: nothing
    explicit Loot(const PlayerReward& reward);

    /// His share, and from the last one whatever is left.
    LootReward CollectLootForKilledSoldier(const BattleSoldier& soldier, bool isLastSoldier);

private:
    LootReward left_;
};

}  // namespace kestrova::battle
