#include "configuration/document/client_config.h"
#include "configuration/lookup.h"
#include "foundation/collections.h"
#include "local_server/endpoint.h"
#include "local_server/progress.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;
using namespace configuration;

void RenewChestProviders(Call& call) {
    const ChestProvidersConfig& config = *call.Visit.Realm.Document->ChestProvidersConfig;
    auto& providers = call.Player.ChestProgress->ChestProviders;
    const auto before = std::exchange(providers, {});
    const auto add = [&](const Ref<ChestProviderDTO>& unused, const std::string& id) {
        const auto known = std::ranges::find_if(before, [&](const Ref<ChestProviderDTO>& each) {
            return each->Id == id && &each.Type() == &unused.Type();
        });
        unused->Id = id;
        providers.push_back(known == before.end() ? unused : *known);
    };
    for (const auto& each : config.DailyLimitedFreeChestProviders)
        add(New<DailyLimitedFreeChestProviderDTO>(), each.Id);
    for (const auto& each : config.LimitedFreeChestProviders)
        add(New<LimitedFreeChestProviderDTO>(), each.Id);
    for (const auto& each : config.LimitedPaidChestProviders)
        add(New<LimitedPaidChestProviderDTO>(), each.Id);
    for (const auto& each : config.UnlimitedPaidChestProviders) add(New<ChestProviderDTO>(), each.Id);
}

namespace {

/// Whether the provider's chest is free now. If so, the waiting time for the next free chest begins.
bool TakeFreeChest(const Call& call, const Ref<ChestProviderDTO>& provider) {
    const auto free = provider.As<LimitedFreeChestProviderDTO>();
    if (!free || free->LastFreeCollectedAt + call.Rules.GetLimitedFreeChestPaidTimeout(free->Id) > call.Now)
        return false;
    if (const auto daily = provider.As<DailyLimitedFreeChestProviderDTO>()) {
        if (daily->FreeCollectedToday >= call.Rules.GetDailyLimitForFreeChest(daily->Id)) return false;
        ++daily->FreeCollectedToday;
    }
    free->LastFreeCollectedAt = call.Now;
    return true;
}

SupplyChestsResponseDTO Supply(Call& call, std::string id) {
    const auto& providers = call.Player.ChestProgress->ChestProviders;
    const auto provider = std::ranges::find_if(providers, [&](const auto& each) { return each->Id == id; });
    if (provider == providers.end()) throw Refusal(ApiErrorCode::CannotSupplyChests);
    if (const auto limited = provider->As<LimitedPaidChestProviderDTO>()) {
        if (limited->LastPurchasedAt + call.Rules.GetLimitedPaidChestAvailabilityInterval(id) > call.Now)
            throw Refusal(ApiErrorCode::CannotSupplyChests, "The next one comes later.");
        limited->LastPurchasedAt = call.Now;
    }
    if (!TakeFreeChest(call, *provider)) call.Pay(call.Rules.GetPaidChestPrice(id));
    for (int count = call.Rules.GetChestCount(id); count > 0; --count)
        AddChest(*call.Player.Inventory, call.Rules.GetChestQuality(id));
    auto answer = call.AnswerWithBalance<SupplyChestsResponseDTO>();
    answer.ChestProgress = call.Player.ChestProgress;
    answer.Inventory = call.Player.Inventory;
    return answer;
}

void TakeChest(InventoryDTO& inventory, ChestQuality quality) {
    for (const Ref<InventorySlotItemDTO>& each : inventory.SlotItems)
        if (const auto chests = each.As<ChestSlotItemDTO>(); chests && chests->ChestQuality == quality) {
            if (--chests->ItemsCount == 0) std::erase(inventory.SlotItems, Ref<InventorySlotItemDTO>(chests));
            return;
        }
    throw Refusal(ApiErrorCode::CannotOpenChest, "There is no such chest.");
}

/// Chooses a random reward from a pack. Empty if the pack's drop chance fails, or if there is no such pack.
std::optional<PlayerReward> PickReward(const Call& call, const std::string& pack, Random& random) {
    const ClientConfig& document = *call.Visit.Realm.Document;
    const auto byWeight = [](const auto& each) { return each.DropWeight; };
    PlayerReward reward;
    if (const auto* resources =
            Find(document.ResourceRewardsPacksConfig, &ResourceRewardsPackConfig::Id, pack)) {
        const auto* drawn = SelectWeightedRandom(resources->ResourceRewardsConfig, byWeight, random);
        if (!drawn || !random.CheckChance(resources->DropChance)) return {};
        reward.Money = {drawn->Gold, drawn->CashInGold
                                         ? call.Rules.GetGoldInCash(drawn->CashInGold, call.DayIncome())
                                         : 0};
        reward.SkillPoints = drawn->SkillPoints;
        if (drawn->SoldierXPInGold)
            reward.SoldierXP = call.Rules.BasicPricesConfig().GetGoldPriceInSoldierXP(drawn->SoldierXPInGold);
        return reward;
    }
    if (const auto* cards = Find(document.SkillRewardsPacksConfig, &SkillRewardsPackConfig::Id, pack)) {
        const auto* drawn = SelectWeightedRandom(cards->SkillRewardsConfig, byWeight, random);
        if (!drawn || !random.CheckChance(cards->DropChance)) return {};
        reward.Skills.push_back({MakeCard(drawn->SkillName, drawn->SkillLevel, call.Rules)});
        return reward;
    }
    const auto* vip =
        Find(document.VipSubscriptionRewardsPacksConfig, &VipSubscriptionRewardsPackConfig::Id, pack);
    if (!vip || !random.CheckChance(vip->DropChance)) return {};
    reward.VipSubscriptionId = vip->VipSubscriptionId;
    return reward;
}

CollectRewardOperationDTO OpenChest(Call& call, ChestQuality quality) {
    TakeChest(*call.Player.Inventory, quality);
    const ClientConfig& document = *call.Visit.Realm.Document;
    Random random = call.NewRandom();
    std::vector<PlayerReward> rewards;
    for (const std::string& chest :
         Require(document.ChestsQualityConfig, &ChestQualityConfig::ChestQuality, quality).ChestsConfig)
        for (const std::string& pack :
             Require(document.ChestsConfig, &ChestConfig::Id, chest).RewardsPacksConfig)
            if (const auto reward = PickReward(call, pack, random)) rewards.push_back(*reward);
    return call.RewardAll(std::move(rewards));
}

const EndpointTable table = {
    Row("POST", "/api/chests/supply/{provider}", Supply),
    Row("POST", "/api/chests/open/{quality}", OpenChest),
};

}  // namespace

}  // namespace kestrova::local_server
