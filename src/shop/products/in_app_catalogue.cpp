#include "shop/products/in_app_catalogue.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/constants.h"
#include "foundation/logger.h"
#include "foundation/server_time.h"
#include "model/game_context.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "shop/products/offer_product.h"

namespace kestrova::shop {

using Content = configuration::InAppPurchaseContentType;

namespace {

constexpr double epsilon = 0.001;  // smaller differences between multipliers are ignored
constexpr int payerMinimalPrice = 1, scroogeMaximalPrice = 99;  // dollars

using model::ThePlayer;

/// Throws ArgumentError if a pack has no presentation entry in the configuration document, which defines its content.
void RequirePresentation(const configuration::InAppPurchase& purchase) {
    const GameConfigProvider rules;
    switch (purchase.ContentType) {
        case Content::StarterPack:
        case Content::OfficerPack:
        case Content::XmasPack:
        case Content::SpringPack: rules.GetStarterPackPresentationConfig(purchase.ProductId); break;
        case Content::SupplyPack: rules.GetSupplyPackPresentationConfig(purchase.ProductId); break;
        default: break;
    }
}

std::shared_ptr<ShopProduct> MakeProduct(PurchaseManager& purchases,
                                         const configuration::InAppPurchase& purchase,
                                         const std::string& price) {
    const auto kinds = EnumValues<Content>();
    if (std::ranges::find(kinds, purchase.ContentType) == kinds.end()) {
        Logger::LogError(Format("Unrecognized type of {0} in app purchase with id = {1}.",
                                purchase.ContentType, purchase.ProductId),
                         DebugGroup::PURCHASE);
        return nullptr;
    }
    RequirePresentation(purchase);
    if (purchase.ContentType != Content::Offer)
        return std::make_shared<InAppPurchaseProduct>(purchases, purchase, price);
    const model::OffersCollection& offers = ThePlayer().Offers;
    if (!offers.HasOffer(purchase.OfferContent)) return nullptr;
    const model::Offer& offer = offers.GetOffer(purchase.OfferContent);
    if (offer.Type > OfferType::Special) {
        Logger::LogError(Format("Offer type {0} is not supported.", offer.Type), DebugGroup::PURCHASE);
        return nullptr;
    }
    return std::make_shared<OfferProduct>(purchases, purchase, price, offer);
}

std::vector<const configuration::InAppPurchase*> Multipliers(const ShopProducts& all) {
    std::vector<const configuration::InAppPurchase*> found;
    for (const auto& each : all)
        if (const auto* const product = dynamic_cast<const InAppPurchaseProduct*>(each.get()))
            if (product->Purchase.ContentType == Content::GoldMultiplier) found.push_back(&product->Purchase);
    std::ranges::sort(found, {}, [](const auto* each) { return each->PriceUSD; });
    return found;
}
bool IsSame(double a, double b) { return std::abs(a - b) < epsilon; }

/// Whether this gold multiplier is hidden. The player sees only multipliers that are larger than his own. Of equal ones
/// he sees the cheapest if he has a multiplier, otherwise the most expensive. If `isProduction` is false, a player
/// without a multiplier sees all.
bool IsMultiplierBlocked(const configuration::InAppPurchase& purchase, const ShopProducts& all,
                         bool isProduction) {
    const model::RevenueMultiplier& owned = ThePlayer().RevenueMultiplier;
    const double multiplier = purchase.GoldMultiplierContent;
    if (owned.IsMultiply() && multiplier <= owned.GoldMultiplierValue() + epsilon) return true;
    if (!owned.IsMultiply() && !isProduction) return false;
    return std::ranges::any_of(Multipliers(all), [&](const configuration::InAppPurchase* other) {
        return IsSame(other->GoldMultiplierContent, multiplier) &&
               (owned.IsMultiply() ? other->PriceUSD < purchase.PriceUSD
                                   : other->PriceUSD > purchase.PriceUSD);
    });
}

bool IsBlocked(const InAppPurchaseProduct& product, const ShopProducts& all, bool isProduction) {
    const GameConfigProvider rules;
    const configuration::InAppPurchase& purchase = product.Purchase;
    const std::string& mission = ThePlayer().Campaign.CurrentMissionId();
    if (!purchase.Months.empty() && !std::ranges::count(purchase.Months, ServerTime::UtcNow().Split().Month))
        return true;
    switch (purchase.ContentType) {
        case Content::Gold:
            return HasPlayerPurchasedGold(all)
                       ? purchase.PriceUSD < Decimal(payerMinimalPrice)
                       : isProduction && purchase.PriceUSD > Decimal(scroogeMaximalPrice);
        case Content::GoldMultiplier: return IsMultiplierBlocked(purchase, all, isProduction);
        case Content::StarterPack:
            return ThePlayer().Profile().IsStartedPackPurchased ||
                   !rules.IsStarterPackVisible(product.Id, mission);
        case Content::OfficerPack:
        case Content::XmasPack:
        case Content::SpringPack: return !rules.IsStarterPackVisible(product.Id, mission);
        case Content::SupplyPack:
            return ThePlayer().SupplyPacks.IsSupplyPackActive(
                       purchase.SupplyPackContent,
                       rules.GetSupplyPackPresentationConfig(product.Id).OfferDuration) ||
                   !rules.IsSupplyPackVisible(product.Id, mission);
        case Content::LegendaryPack: return true;
        case Content::Offer: return !ThePlayer().Offers.HasOffer(purchase.OfferContent);
        case Content::LegendarySoldier: return false;
    }
    return true;
}

/// Logs to analytics that the player sees a pack for the first time. Done once for each account on this device.
void LogFirstView(Content content) {
    using namespace Constants::PlayerPrefsKeys;
    using AnalyticLogger::OfferName;
    struct Pack {
        Content Kind;
        const char* Key;
        OfferName Offer;
    };
    constexpr Pack packs[] = {
        {Content::StarterPack, IS_STARTER_PACK_UNLOCKED, OfferName::StarterPack},
        {Content::OfficerPack, IS_OFFICER_PACK_UNLOCKED, OfferName::OfficerPack},
        {Content::SupplyPack, AUSTRIAN_SUPPLY_PACK_UNLOCK_DATE, OfferName::RegularSupport}};
    const auto* const pack = std::ranges::find(packs, content, &Pack::Kind);
    if (pack == std::end(packs)) return;
    platform::Preferences& preferences = *Platform::Get().Preferences;
    const std::string key = model::AuthorizedPlayerPrefs::Key(pack->Key);
    if (preferences.HasKey(key)) return;
    if (content == Content::SupplyPack) preferences.SetDateTime(key, ServerTime::UtcNow());
    else preferences.SetBool(key, true);
    AnalyticLogger::LogOfferStarted(pack->Offer);
}

}  // namespace

ShopProducts ListInAppProducts(PurchaseManager& purchases) {
    const GameConfigProvider rules;
    ShopProducts all;
    const auto add = [&](const PurchaseRepresentationData& sold) {
        if (auto product = MakeProduct(purchases, rules.GetPurchase(sold.Id), sold.FormatedPrice))
            all.push_back(std::move(product));
    };
    // If the document lacks an entry for a product, log the error and list all other products.
    for (const PurchaseRepresentationData& each : purchases.Products())
        if (rules.IsPurchaseExists(each.Id)) RunGuarded([&] { add(each); }, [&] { return each.Id; });
    return all;
}

ShopProducts ChooseInAppProducts(const ShopProducts& all, bool isProduction) {
    ShopProducts chosen;
    for (const auto& each : all) {
        const auto& product = dynamic_cast<const InAppPurchaseProduct&>(*each);
        if (IsBlocked(product, all, isProduction)) continue;
        LogFirstView(product.Purchase.ContentType);
        chosen.push_back(each);
    }
    return chosen;
}

bool HasPlayerPurchasedGold(const ShopProducts& all) {
    const model::PlayerProfileData& profile = ThePlayer().Profile();
    const model::RevenueMultiplier& owned = ThePlayer().RevenueMultiplier;
    if (profile.IAPCount == 0) return false;
    if (!owned.IsMultiply()) return true;
    const auto isOwned = [&](const configuration::InAppPurchase* each) {
        return IsSame(each->GoldMultiplierContent, owned.GoldMultiplierValue());
    };
    const auto multipliers = Multipliers(all);
    if (profile.IAPCount == 1)
        return std::ranges::none_of(multipliers, [&](const configuration::InAppPurchase* each) {
            return isOwned(each) && each->PriceUSD == profile.IAPTotalUSD;
        });
    Decimal sum;  // price of all multipliers up to the one that the player has
    for (const configuration::InAppPurchase* each : multipliers) {
        sum = sum + each->PriceUSD;
        if (isOwned(each)) return sum != profile.IAPTotalUSD;
    }
    return true;
}

}  // namespace kestrova::shop
