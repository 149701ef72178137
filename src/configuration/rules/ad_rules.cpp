#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/game/player_reward.h"

namespace kestrova::configuration {

namespace {

/// The first ad reward with this name and type.
template <class Kind>
Ref<Kind> Reward(const ClientConfig& config, AdRewardName name) {
    for (const Ref<AdRewardConfig>& each : config.AdConfig->AdRewardsConfig)
        if (each->Name == name)
            if (const Ref<Kind> reward = each.As<Kind>()) return reward;
    throw InvalidOperationError(Format("The configuration has no advert reward {0}.", name));
}

int RewardInGoldMax(const ClientConfig& config) {
    return Reward<ResourceAdRewardConfig>(config, AdRewardName::Resource)->RewardInGoldMax;
}

AdRewardName RewardFor(SoldierState state, const char* message) {
    if (state == SoldierState::Training) return AdRewardName::TrainSoldier;
    if (state == SoldierState::Healing) return AdRewardName::HealSoldier;
    throw ArgumentError(Format(message, state));
}

}  // namespace

int GameConfigProvider::GetAdTicketsDayLimit() const { return config_->AdConfig->AdTicketsDayLimit; }
int GameConfigProvider::GetAdTicketsForBattle() const { return config_->AdConfig->AdTicketsForBattle; }
int GameConfigProvider::GetAdPrice() const { return config_->AdConfig->AdPrice; }

int GameConfigProvider::GetBattleConsumableAdLimit() const {
    return Reward<BattleConsumableAdRewardConfig>(*config_, AdRewardName::BattleConsumable)->BattleLimit;
}

TimeSpan GameConfigProvider::GetTimeRewardIntervalMin(AdRewardName name) const {
    return Reward<TimeAdRewardConfig>(*config_, name)->RewardIntervalMin;
}
TimeSpan GameConfigProvider::GetTimeRewardIntervalMax(AdRewardName name) const {
    return Reward<TimeAdRewardConfig>(*config_, name)->RewardIntervalMax;
}

float GameConfigProvider::GetVideoAdDontShowIntervalByState(SoldierState state) const {
    const AdRewardName name =
        RewardFor(state, "There is no configuration for not showing interval for soldier state {0}");
    return float(GetTimeRewardIntervalMin(name).TotalSeconds());
}

float GameConfigProvider::GetStateReductionForVideoAdWatching(SoldierState state) const {
    const AdRewardName name =
        RewardFor(state, "There is no configuration for state reduction for soldier state {0}");
    return float(GetTimeRewardIntervalMax(name).TotalSeconds());
}

float GameConfigProvider::GetEvolutionDontShowInterval() const {
    return float(GetTimeRewardIntervalMin(AdRewardName::GradeUpSoldier).TotalSeconds());
}
float GameConfigProvider::GetEvolutionTimeReduction() const {
    return float(GetTimeRewardIntervalMax(AdRewardName::GradeUpSoldier).TotalSeconds());
}
float GameConfigProvider::GetRecruitDontShowInterval() const {
    return float(GetTimeRewardIntervalMin(AdRewardName::GenerateRookies).TotalSeconds());
}
float GameConfigProvider::GetRecruitReduction() const {
    return float(GetTimeRewardIntervalMax(AdRewardName::GenerateRookies).TotalSeconds());
}

TimeSpan GameConfigProvider::GetVipSubscriptionRewardTime() const {
    return Reward<VipSubscriptionAdRewardConfig>(*config_, AdRewardName::VipSubscription)->ProlongInterval;
}

int GameConfigProvider::GetShopGoldReward() const { return RewardInGoldMax(*config_); }
int GameConfigProvider::GetShopCashReward(int dayIncomeCash) const {
    return BasicPricesConfig().GetGoldPriceInCash(RewardInGoldMax(*config_), dayIncomeCash);
}
int GameConfigProvider::GetShopStarsReward() const {
    return BasicPricesConfig().GetGoldPriceInSkillPoints(RewardInGoldMax(*config_));
}
int GameConfigProvider::GetShopSoldierExperienceReward() const {
    return BasicPricesConfig().GetGoldPriceInSoldierXP(RewardInGoldMax(*config_));
}

PlayerReward GameConfigProvider::GetResourceReward(ResourceType type, int requestAmount,
                                                   int dayIncomeCash) const {
    PlayerReward reward;
    switch (type) {
        case ResourceType::Gold: reward.Money.Real = std::min(requestAmount, GetShopGoldReward()); break;
        case ResourceType::Cash:
            reward.Money.Virtual = std::min(requestAmount, GetShopCashReward(dayIncomeCash));
            break;
        case ResourceType::SkillPoints:
            reward.SkillPoints = std::min(requestAmount, GetShopStarsReward());
            break;
        case ResourceType::SoldierXP:
            reward.SoldierXP = std::min(requestAmount, GetShopSoldierExperienceReward());
            break;
        default: throw NotImplementedError(Format("The resource type {0} is not supported.", type));
    }
    return reward;
}

bool GameConfigProvider::IsForceAdsCountry(std::string_view country) const {
    return std::ranges::count(config_->AdConfig->ForcedAdConfig->CountryCodes, country) > 0;
}
int GameConfigProvider::GetForcedAdOnFightWinShowChance() const {
    return config_->AdConfig->ForcedAdConfig->OnFightWinShowChance;
}
int GameConfigProvider::GetForcedAdOnFightFailShowChance() const {
    return config_->AdConfig->ForcedAdConfig->OnFightFailShowChance;
}
int GameConfigProvider::GetForcedAdDisabledAfterMaxTrooperLevel() const {
    return config_->AdConfig->ForcedAdConfig->DisabledAfterMaxTrooperLevel;
}
int GameConfigProvider::GetForcedAdDisabledAfterFightCount() const {
    return config_->AdConfig->ForcedAdConfig->DisabledAfterFightCount;
}
int GameConfigProvider::GetForcedAdDisabledAfterTransactionCount() const {
    return config_->AdConfig->ForcedAdConfig->DisabledAfterTransactionCount;
}

}  // namespace kestrova::configuration
