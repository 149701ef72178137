#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "configuration/lookup.h"

#include <strings.h>

namespace kestrova::configuration {

namespace {

template <class Entry, class Match>
std::vector<Entry> Filter(const std::vector<Entry>& entries, const Match& match) {
    std::vector<Entry> found;
    std::ranges::copy_if(entries, std::back_inserter(found), match);
    return found;
}

bool IsSameIgnoringCase(std::string_view a, std::string_view b) {
    return a.size() == b.size() && strncasecmp(a.data(), b.data(), a.size()) == 0;
}

}  // namespace

Money GameConfigProvider::GetResourcePrice(ResourceType type, int amount, int dayIncomeCash) const {
    const configuration::BasicPricesConfig& prices = BasicPricesConfig();
    // The price tables round the price of small amounts to 0 gold. Charge at least 1 gold, or players could get them
    // for free.
    const auto price = [amount](int gold) { return Money{amount > 0 ? std::max(gold, 1) : gold, 0}; };
    switch (type) {
        case ResourceType::SoldierXP: return price(prices.GetSoldierXPPriceInGold(amount));
        case ResourceType::SkillPoints: return price(prices.GetSkillPointsPriceInGold(amount));
        case ResourceType::Cash: return price(prices.GetCashPriceInGold(amount, dayIncomeCash));
        default: throw ArgumentError(Format("The resource type {0} is not supported.", type));
    }
}

int GameConfigProvider::GetGoldInCash(int goldAmount, int dayIncomeCash) const {
    return BasicPricesConfig().GetGoldPriceInCash(goldAmount, dayIncomeCash);
}

int GameConfigProvider::GetProductResourceAmount(const ResourceProduct& product, int dayIncomeCash) const {
    const configuration::BasicPricesConfig& prices = BasicPricesConfig();
    const int gold = product.Price.Real;
    switch (product.ResourceType) {
        case ResourceType::SoldierXP: return prices.GetGoldPriceInSoldierXP(gold);
        case ResourceType::SkillPoints: return prices.GetGoldPriceInSkillPoints(gold);
        case ResourceType::Cash: return prices.GetGoldPriceInCash(gold, dayIncomeCash);
        default:
            throw NotImplementedError(
                Format("The resource type {0} is not supported.", product.ResourceType));
    }
}

Price GameConfigProvider::GetTimerPriceToComplete(TimeSpan timeRemaining) const {
    return {PriceType::Gold, BasicPricesConfig().GetTimePriceInGold(timeRemaining)};
}

Money GameConfigProvider::GetPlayerRenamePrice(int renameNumber) const {
    return BasicPricesConfig().GetPlayerRenamePrice(renameNumber);
}

Money GameConfigProvider::GetPurchaseConfirmationLimit() const {
    return BasicPricesConfig().PurchaseConfirmationLimit;
}

const std::vector<ResourceProduct>& GameConfigProvider::GetShopResourceProducts() const {
    return config_->ResourceProducts;
}

std::vector<ResourceProduct> GameConfigProvider::GetShopResourceProducts(
    const std::function<bool(const ResourceProduct&)>& match) const {
    return Filter(config_->ResourceProducts, match);
}

const ResourceProduct* GameConfigProvider::GetResourceProduct(std::string_view productId) const {
    const auto found = std::ranges::find_if(config_->ResourceProducts, [&](const ResourceProduct& each) {
        return IsSameIgnoringCase(each.Id, productId);
    });
    return found == config_->ResourceProducts.end() ? nullptr : &*found;
}

std::vector<ShopLabels> GameConfigProvider::GetResourceProductLabels(std::string_view productId) const {
    const ResourceProduct* product = GetResourceProduct(productId);
    return product ? product->Labels : std::vector<ShopLabels>();
}

bool GameConfigProvider::IsPurchaseExists(std::string_view purchaseId) const {
    return Find(config_->Purchases, &InAppPurchase::ProductId, purchaseId) != nullptr;
}

const InAppPurchase& GameConfigProvider::GetPurchase(std::string_view purchaseId) const {
    return Require(config_->Purchases, &InAppPurchase::ProductId, purchaseId,
                   "There is no purchase with id {0} in configuration");
}

const std::vector<InAppPurchase>& GameConfigProvider::GetPurchases() const { return config_->Purchases; }

std::vector<InAppPurchase> GameConfigProvider::GetPurchases(
    const std::function<bool(const InAppPurchase&)>& match) const {
    return Filter(config_->Purchases, match);
}

std::vector<const InAppPurchasePresentationConfig*> GameConfigProvider::GetInAppPurchasesPresentationConfig()
    const {
    std::vector<const InAppPurchasePresentationConfig*> all;
    const auto add = [&](const auto& entries) {
        for (const InAppPurchasePresentationConfig& each : entries) all.push_back(&each);
    };
    const configuration::ShopProductsPresentationConfig& shop = ShopProductsPresentationConfig();
    add(shop.GoldPresentationConfig);
    add(shop.GoldMultipliersPresentationConfig);
    add(shop.OffersPresentationConfig);
    add(shop.StarterPacksPresentationConfig);
    add(shop.SupplyPacksPresentationConfig);
    return all;
}

double GameConfigProvider::GetInAppPurchaseDiscountValue(std::string_view productId) const {
    for (const InAppPurchasePresentationConfig* each : GetInAppPurchasesPresentationConfig())
        if (each->ProductId == productId) return each->DiscountValuePercent;
    return 0;
}

std::vector<ShopLabels> GameConfigProvider::GetInAppPurchaseLabels(std::string_view productId) const {
    for (const InAppPurchasePresentationConfig* each : GetInAppPurchasesPresentationConfig())
        if (each->ProductId == productId) return each->Labels;
    return {};
}

const StarterPackPresentationConfig& GameConfigProvider::GetStarterPackPresentationConfig(
    std::string_view productId) const {
    return Require(ShopProductsPresentationConfig().StarterPacksPresentationConfig,
                   &StarterPackPresentationConfig::ProductId, productId,
                   "Can't find specified starter pack config with id: {0}");
}

const SupplyPackPresentationConfig& GameConfigProvider::GetSupplyPackPresentationConfig(
    std::string_view productId) const {
    return Require(ShopProductsPresentationConfig().SupplyPacksPresentationConfig,
                   &SupplyPackPresentationConfig::ProductId, productId,
                   "Can't find specified supply pack config with id: {0}");
}

bool GameConfigProvider::IsStarterPackVisible(std::string_view productId,
                                              const std::string& campaignMissionId) const {
    return IsSpecifiedMissionCompleted(
        campaignMissionId, GetStarterPackPresentationConfig(productId).VisibleFromCampaignMissionId);
}

bool GameConfigProvider::IsSupplyPackVisible(std::string_view productId,
                                             const std::string& campaignMissionId) const {
    return IsSpecifiedMissionCompleted(
        campaignMissionId, GetSupplyPackPresentationConfig(productId).VisibleFromCampaignMissionId);
}

const SpecialOfferPresentationConfig* GameConfigProvider::GetSpecialOfferConfig(
    std::string_view offerId) const {
    return Find(config_->SpecialOffersPresentationsConfig, &SpecialOfferPresentationConfig::OfferId, offerId);
}

const std::vector<VipSubscriptionConfig>& GameConfigProvider::GetVipSubscriptionConfigs() const {
    return config_->VipSubscriptionsConfig;
}

const VipSubscriptionConfig& GameConfigProvider::GetVipSubscriptionConfigById(std::string_view id) const {
    return Require(config_->VipSubscriptionsConfig, &VipSubscriptionConfig::Id, id);
}

Money GameConfigProvider::GetVipSubscriptionRegularPrice(std::string_view id) const {
    return GetVipSubscriptionConfigById(id).RegularPrice;
}
Money GameConfigProvider::GetVipSubscriptionDiscountPrice(std::string_view id) const {
    return GetVipSubscriptionConfigById(id).DiscountPrice;
}
TimeSpan GameConfigProvider::GetVipSudscriptionDuration(std::string_view id) const {
    return GetVipSubscriptionConfigById(id).Duration;
}
float GameConfigProvider::GetVipSubscriptionDiscountValue(std::string_view id) const {
    return float(GetVipSubscriptionConfigById(id).DiscountValuePercent);
}
int GameConfigProvider::GetVipSubscriptionGymExtraCapacity(std::string_view id) const {
    return GetVipSubscriptionConfigById(id).GymExtraCapacity;
}
bool GameConfigProvider::GetVipSubscriptionAutoBattleAvailability(std::string_view id) const {
    return GetVipSubscriptionConfigById(id).IsAutoBattleAvailable;
}

}  // namespace kestrova::configuration
