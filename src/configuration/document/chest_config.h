#pragma once

#include "foundation/date_time.h"
#include "foundation/game/chest_quality.h"
#include "foundation/game/player_resource.h"
#include "foundation/game/skill_name.h"

namespace kestrova::configuration {

/// Sells or gives away chests of one kind in the shop.
struct ChestProviderConfig {
    RECORD(ChestProviderConfig)
    FIELD(std::string, Id)
    FIELD(PlayerResource, ChestPrice)
    FIELD(int, ChestCount)
    FIELD(kestrova::ChestQuality, ChestQuality)
};
struct LimitedFreeChestProviderConfig : ChestProviderConfig {
    RECORD(LimitedFreeChestProviderConfig, ChestProviderConfig)
    FIELD(TimeSpan, PaidTimeout)  // time until the next free chest
};
struct DailyLimitedFreeChestProviderConfig : LimitedFreeChestProviderConfig {
    RECORD(DailyLimitedFreeChestProviderConfig, LimitedFreeChestProviderConfig)
    FIELD(int, ChestLimit)
};
struct LimitedPaidChestProviderConfig : ChestProviderConfig {
    RECORD(LimitedPaidChestProviderConfig, ChestProviderConfig)
    FIELD(TimeSpan, AvailabilityInterval)
};
struct ChestProvidersConfig {
    RECORD(ChestProvidersConfig)
    FIELD(std::vector<DailyLimitedFreeChestProviderConfig>, DailyLimitedFreeChestProviders)
    FIELD(std::vector<LimitedFreeChestProviderConfig>, LimitedFreeChestProviders)
    FIELD(std::vector<LimitedPaidChestProviderConfig>, LimitedPaidChestProviders)
    FIELD(std::vector<ChestProviderConfig>, UnlimitedPaidChestProviders)
};

// The possible content of chests. A quality contains a list of chests, each chest a list of packs. Each pack can give
// one reward.
struct ChestQualityConfig {
    RECORD(ChestQualityConfig)
    FIELD(kestrova::ChestQuality, ChestQuality)
    FIELD(std::vector<std::string>, ChestsConfig)
};
struct ChestConfig {
    RECORD(ChestConfig)
    FIELD(std::string, Id)
    FIELD(std::vector<std::string>, RewardsPacksConfig)
};

struct SkillRewardConfig {
    RECORD(SkillRewardConfig)
    FIELD(kestrova::SkillName, SkillName)
    FIELD(int, SkillLevel)
    FIELD(int, DropWeight)
};
struct SkillRewardsPackConfig {
    RECORD(SkillRewardsPackConfig)
    FIELD(std::string, Id)
    FIELD(double, DropChance)
    FIELD(std::vector<SkillRewardConfig>, SkillRewardsConfig)
};

struct ResourceRewardConfig {
    RECORD(ResourceRewardConfig)
    FIELD(int, Gold)
    FIELD(int, CashInGold)
    FIELD(int, SkillPoints)
    FIELD(int, SoldierXPInGold)
    FIELD(int, DropWeight)
};
struct ResourceRewardsPackConfig {
    RECORD(ResourceRewardsPackConfig)
    FIELD(std::string, Id)
    FIELD(double, DropChance)
    FIELD(std::vector<ResourceRewardConfig>, ResourceRewardsConfig)
};

struct VipSubscriptionRewardsPackConfig {
    RECORD(VipSubscriptionRewardsPackConfig)
    FIELD(std::string, Id)
    FIELD(double, DropChance)
    FIELD(std::string, VipSubscriptionId)
};

}  // namespace kestrova::configuration
