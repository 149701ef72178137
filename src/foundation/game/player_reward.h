#pragma once

#include "foundation/date_time.h"
#include "foundation/game/chest_quality.h"
#include "foundation/game/player_rank.h"
#include "foundation/game/skill_data.h"
#include "foundation/game/soldier.h"
#include "foundation/game/soldier_class.h"
#include "foundation/money.h"

#include <optional>

namespace kestrova {

struct PlayerReward;

/// What a bonus added to a reward; the derived records say why it was given.
struct PlayerRewardBonus {
    RECORD(PlayerRewardBonus)
    FIELD(Ref<PlayerReward>, BonusAmount)
};
struct GoldMultiplierRewardBonus : PlayerRewardBonus {
    RECORD(GoldMultiplierRewardBonus, PlayerRewardBonus)
    FIELD(double, GoldMultiplier)
};
struct SoldierClassRewardBonus : PlayerRewardBonus {
    RECORD(SoldierClassRewardBonus, PlayerRewardBonus)
    FIELD(kestrova::SoldierClass, SoldierClass)
};
struct PlayerRankRewardBonus : PlayerRewardBonus {
    RECORD(PlayerRankRewardBonus, PlayerRewardBonus)
    FIELD(kestrova::PlayerRank, PlayerRank)
};
struct VideoAdRewardBonus : PlayerRewardBonus {
    RECORD(VideoAdRewardBonus, PlayerRewardBonus)
};

struct PlayerRewardMeta {
    RECORD(PlayerRewardMeta)
    FIELD(std::vector<Ref<PlayerRewardBonus>>, RewardBonuses)
};

/// The state in which a soldier is granted.
struct SoldierCustomParams {
    RECORD(SoldierCustomParams)
    FIELD(int, SoldierLevel)
    FIELD(SoldierGrade, Grade)
    FIELD(int, TrainingNumber)
};

/// Anything that a player can receive: after a battle, from a chest, an offer, a message.
struct PlayerReward {
    RECORD(PlayerReward)
    FIELD(int, GameRating)
    FIELD(kestrova::Money, Money)
    FIELD(int, SkillPoints)
    FIELD(int, SoldierXP)
    FIELD(std::optional<std::string>, VipSubscriptionId)
    FIELD(std::optional<kestrova::SoldierClass>, SoldierClass)
    FIELD(Ref<kestrova::SoldierCustomParams>, SoldierCustomParams)
    FIELD(std::vector<std::vector<SkillData>>, Skills)  // a group for each card; its first entry describes it
    FIELD(std::vector<ChestQuality>, Chests)
    FIELD(PlayerRewardMeta, Metadata)
};

/// A reward for having played so long.
struct IngameTimeReward {
    RECORD(IngameTimeReward)
    FIELD(std::string, Id)
    FIELD(TimeSpan, TimeSpent)
    FIELD(PlayerReward, Reward)
};

}  // namespace kestrova
