#pragma once

#include "foundation/date_time.h"
#include "foundation/dictionary.h"
#include "foundation/enum.h"
#include "foundation/json/record.h"

namespace kestrova::configuration {

/// The rewards for watching a video ad.
ENUM(AdRewardName, Resource, TrainSoldier, HealSoldier, GenerateRookies, VipSubscription, BattleConsumable,
     BattleBonus, GradeUpSoldier, GradeUpSkill)

struct AdRewardConfig {
    RECORD(AdRewardConfig)
    FIELD(AdRewardName, Name)
    FIELD(int, InitAdvance)
};
struct BattleBonusAdRewardConfig : AdRewardConfig {
    RECORD(BattleBonusAdRewardConfig, AdRewardConfig)
    FIELD(double, BonusCashPercent)
    FIELD(double, BonusSkillPointsPercent)
    FIELD((Dictionary<int, double>), BonusDropConfig)
};
struct BattleConsumableAdRewardConfig : AdRewardConfig {
    RECORD(BattleConsumableAdRewardConfig, AdRewardConfig)
    FIELD(int, BattleLimit)
};
struct ResourceAdRewardConfig : AdRewardConfig {
    RECORD(ResourceAdRewardConfig, AdRewardConfig)
    FIELD(int, RewardInGoldMax)
};
struct TimeAdRewardConfig : AdRewardConfig {
    RECORD(TimeAdRewardConfig, AdRewardConfig)
    FIELD(TimeSpan, RewardIntervalMin)
    FIELD(TimeSpan, RewardIntervalMax)
};
struct VipSubscriptionAdRewardConfig : AdRewardConfig {
    RECORD(VipSubscriptionAdRewardConfig, AdRewardConfig)
    FIELD(TimeSpan, ProlongInterval)
};

/// Determines after which battles the game shows an ad for which the player has not asked.
struct ForcedAdConfig {
    RECORD(ForcedAdConfig)
    FIELD(int, DisabledAfterMaxTrooperLevel)
    FIELD(int, DisabledAfterFightCount)
    FIELD(int, DisabledAfterTransactionCount)
    FIELD(int, OnFightWinShowChance)  // percent
    FIELD(int, OnFightFailShowChance)
    FIELD(std::vector<std::string>, CountryCodes)
};

struct AdConfig {
    RECORD(AdConfig)
    FIELD(int, AdTicketsDayLimit)
    FIELD(int, AdPrice)
    FIELD(int, AdTicketsForBattle)
    FIELD(std::vector<Ref<AdRewardConfig>>, AdRewardsConfig)
    FIELD(Ref<configuration::ForcedAdConfig>, ForcedAdConfig)
};

}  // namespace kestrova::configuration
