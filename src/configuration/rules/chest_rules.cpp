#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "configuration/lookup.h"
#include "foundation/assert_utils.h"
#include "foundation/game/player_reward.h"

#include <unordered_set>

namespace kestrova::configuration {

namespace {

/// Finds the provider with this id in one of the lists.
template <class Provider, class... Lists>
const Provider& ProviderIn(const std::string& id, const Lists&... lists) {
    AssertUtils::NotEmpty(id, "chestProviderId");
    const Provider* found = nullptr;
    ((found = found ? found : Find(lists, &ChestProviderConfig::Id, id)), ...);
    if (!found) throw InvalidOperationError(Format("There is no such chest provider: {0}", id));
    return *found;
}

const ChestProviderConfig& AnyProvider(const ClientConfig& config, const std::string& id) {
    const ChestProvidersConfig& all = *config.ChestProvidersConfig;
    return ProviderIn<ChestProviderConfig>(id, all.UnlimitedPaidChestProviders, all.LimitedPaidChestProviders,
                                           all.LimitedFreeChestProviders, all.DailyLimitedFreeChestProviders);
}

const ChestProviderPresentationConfig* Presentation(const ClientConfig& config, std::string_view id) {
    return Find(config.ShopProductsPresentationConfig->ChestProvidersPresentationConfig,
                &ChestProviderPresentationConfig::ProviderId, id);
}

template <class Pack>
std::unordered_map<std::string_view, const Pack*> ById(const std::vector<Pack>& packs) {
    std::unordered_map<std::string_view, const Pack*> byId;
    for (const Pack& each : packs)
        if (!byId.emplace(each.Id, &each).second)
            throw ArgumentError("Two reward packs have the id " + each.Id + ".");
    return byId;
}

/// Collects the possible rewards of packs without duplicates. To find duplicates, it compares the amounts in the
/// document, before multipliers are applied.
class PossibleRewards {
public:
    PossibleRewards(const GameConfigProvider& rules, const std::function<int(int)>& multiplyGold,
                    int dayIncomeCash)
        : rules_(rules), multiplyGold_(multiplyGold), dayIncomeCash_(dayIncomeCash) {}

    void Add(const ResourceRewardsPackConfig& pack) {
        for (const ResourceRewardConfig& each : pack.ResourceRewardsConfig) {
            if (IsNew(&ResourceRewardConfig::SoldierXPInGold, each))
                Next().SoldierXP = rules_.BasicPricesConfig().GetGoldPriceInSoldierXP(each.SoldierXPInGold);
            if (IsNew(&ResourceRewardConfig::SkillPoints, each)) Next().SkillPoints = each.SkillPoints;
            if (IsNew(&ResourceRewardConfig::Gold, each)) Next().Money = {multiplyGold_(each.Gold), 0};
            if (IsNew(&ResourceRewardConfig::CashInGold, each))
                Next().Money = {0, rules_.GetGoldInCash(each.CashInGold, dayIncomeCash_)};
        }
    }
    void Add(const SkillRewardsPackConfig& pack) {
        for (const SkillRewardConfig& each : pack.SkillRewardsConfig) {
            const SkillData skill{each.SkillName, rules_.GetGrade(each.SkillLevel),
                                  rules_.GetPoints(each.SkillLevel), false};
            if (skills_.insert(skill).second) Next().Skills.push_back({skill});
        }
    }
    void Add(const VipSubscriptionRewardsPackConfig& pack) {
        if (subscriptions_.insert(pack.VipSubscriptionId).second)
            Next().VipSubscriptionId = pack.VipSubscriptionId;
    }

    std::vector<PlayerReward> All;

private:
    PlayerReward& Next() { return All.emplace_back(); }
    bool IsNew(int ResourceRewardConfig::* resource, const ResourceRewardConfig& reward) {
        const std::pair amount(resource, reward.*resource);
        if (amount.second < 1 || std::ranges::count(amounts_, amount) > 0) return false;
        amounts_.push_back(amount);
        return true;
    }

    const GameConfigProvider& rules_;
    const std::function<int(int)>& multiplyGold_;
    int dayIncomeCash_;
    std::vector<std::pair<int ResourceRewardConfig::*, int>> amounts_;
    std::unordered_set<SkillData> skills_;
    std::unordered_set<std::string> subscriptions_;
};

}  // namespace

int GameConfigProvider::GetChestCount(const std::string& chestProviderId) const {
    return AnyProvider(*config_, chestProviderId).ChestCount;
}

PlayerResource GameConfigProvider::GetPaidChestPrice(const std::string& chestProviderId) const {
    return AnyProvider(*config_, chestProviderId).ChestPrice;
}

ChestQuality GameConfigProvider::GetChestQuality(const std::string& chestProviderId) const {
    return AnyProvider(*config_, chestProviderId).ChestQuality;
}

TimeSpan GameConfigProvider::GetLimitedPaidChestAvailabilityInterval(
    const std::string& chestProviderId) const {
    return ProviderIn<LimitedPaidChestProviderConfig>(
               chestProviderId, config_->ChestProvidersConfig->LimitedPaidChestProviders)
        .AvailabilityInterval;
}

TimeSpan GameConfigProvider::GetLimitedFreeChestPaidTimeout(const std::string& chestProviderId) const {
    const ChestProvidersConfig& all = *config_->ChestProvidersConfig;
    return ProviderIn<LimitedFreeChestProviderConfig>(chestProviderId, all.LimitedFreeChestProviders,
                                                      all.DailyLimitedFreeChestProviders)
        .PaidTimeout;
}

int GameConfigProvider::GetDailyLimitForFreeChest(const std::string& chestProviderId) const {
    return ProviderIn<DailyLimitedFreeChestProviderConfig>(
               chestProviderId, config_->ChestProvidersConfig->DailyLimitedFreeChestProviders)
        .ChestLimit;
}

double GameConfigProvider::GetChestDiscount(std::string_view chestProviderId) const {
    const ChestProviderPresentationConfig* entry = Presentation(*config_, chestProviderId);
    return entry ? entry->DiscountValuePercent : 0;
}

std::vector<ShopLabels> GameConfigProvider::GetShopLabels(std::string_view chestProviderId) const {
    const ChestProviderPresentationConfig* entry = Presentation(*config_, chestProviderId);
    return entry ? entry->Labels : std::vector<ShopLabels>();
}

bool GameConfigProvider::IsChestProductVisible(std::string_view chestProviderId,
                                               const std::string& campaignMissionId) const {
    const ChestProviderPresentationConfig* entry = Presentation(*config_, chestProviderId);
    return !entry || IsSpecifiedMissionCompleted(campaignMissionId, entry->VisibleFromCampaignMissionId);
}

std::vector<PlayerReward> GameConfigProvider::GetPossiblePlayerRewardsForChest(
    ChestQuality quality, const std::function<int(int)>& multiplyGold, int dayIncomeCash) const {
    const auto resourcePacks = ById(config_->ResourceRewardsPacksConfig);
    const auto skillPacks = ById(config_->SkillRewardsPacksConfig);
    PossibleRewards rewards(*this, multiplyGold, dayIncomeCash);
    const std::vector<std::string>& chests =
        Require(config_->ChestsQualityConfig, &ChestQualityConfig::ChestQuality, quality).ChestsConfig;
    for (const std::string& chest : chests)
        for (const std::string& id :
             Require(config_->ChestsConfig, &ChestConfig::Id, chest).RewardsPacksConfig) {
            if (const auto resources = resourcePacks.find(id); resources != resourcePacks.end())
                rewards.Add(*resources->second);
            else if (const auto skills = skillPacks.find(id); skills != skillPacks.end())
                rewards.Add(*skills->second);
            else if (const auto* subscription = Find(config_->VipSubscriptionRewardsPacksConfig,
                                                     &VipSubscriptionRewardsPackConfig::Id, id))
                rewards.Add(*subscription);
        }
    return std::move(rewards.All);
}

}  // namespace kestrova::configuration
