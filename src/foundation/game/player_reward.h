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

/// The part of a reward that the player gets thanks to a bonus. Each derived record is one kind of bonus.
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

/// The level, cards and other properties of a soldier who is given as a reward.
struct SoldierCustomParams {
    RECORD(SoldierCustomParams)
    FIELD(int, SoldierLevel)
    FIELD(SoldierGrade, Grade)
    FIELD(int, TrainingNumber)
};

/// A reward of any kind: for a battle, from a chest, an offer or a message.
struct PlayerReward {
    RECORD(PlayerReward)
    FIELD(int, GameRating)
    FIELD(kestrova::Money, Money)
    FIELD(int, SkillPoints)
    FIELD(int, SoldierXP)
    FIELD(std::optional<std::string>, VipSubscriptionId)
    FIELD(std::optional<kestrova::SoldierClass>, SoldierClass)
    FIELD(Ref<kestrova::SoldierCustomParams>, SoldierCustomParams)
    /// One group for each card, described by its first entry
    FIELD(std::vector<std::vector<SkillData>>, Skills)
    FIELD(std::vector<ChestQuality>, Chests)
    FIELD(PlayerRewardMeta, Metadata)
};

/// A reward for playing a certain time.
struct IngameTimeReward {
    RECORD(IngameTimeReward)
    FIELD(std::string, Id)
    FIELD(TimeSpan, TimeSpent)
    FIELD(PlayerReward, Reward)
};

}  // namespace kestrova
