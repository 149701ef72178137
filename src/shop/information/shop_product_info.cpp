#include "shop/information/shop_product_info.h"

#include "configuration/game_config_provider.h"
#include "foundation/game/gold_multiplier.h"
#include "foundation/text_utils.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "shop/products/chest_product.h"
#include "shop/products/in_app_purchase_product.h"
#include "shop/products/resource_products.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

using Content = configuration::InAppPurchaseContentType;
using enum SkillGrade;

namespace {

constexpr const char* group = "PopupProductInfo";
std::string Text(const std::string& key) { return ui::Loc::GetTranslation(group, key); }

/// The texts of a benefit are called like it: "GoldPackVip" and "BenefitName" or "BenefitDescription".
struct BenefitRow {
    std::string_view Key;
    std::string_view Icon;  // empty: a card of the grade
    SkillGrade Grade = Common;
};
struct InfoRow {
    std::string_view Key;  // of title and summary
    std::vector<BenefitRow> Benefits;
};

/// A description gets the values that belong to its place; texts without placeholders ignore them.
ShopProductInfo Make(const std::shared_ptr<ShopProduct>& product, const InfoRow& row,
                     const std::vector<std::vector<std::string>>& values = {}) {
    ShopProductInfo info{.Tagline = Text(std::string(row.Key) + "AdvertisementTitle"),
                         .Summary = Text(std::string(row.Key) + "AdvertisementSummary"),
                         .Product = product,
                         .Benefits = {}};
    for (std::size_t i = 0; i < row.Benefits.size(); ++i) {
        const BenefitRow& each = row.Benefits[i];
        std::vector<std::string> own = i < values.size() ? values[i] : std::vector<std::string>();
        own.resize(3);
        const std::string key(each.Key);
        info.Benefits.push_back({.Name = Text(key + "BenefitName"),
                                 .Description = ui::Loc::GetFormattedTranslation(
                                     group, key + "BenefitDescription", own[0], own[1], own[2]),
                                 .Icon = std::string(each.Icon),
                                 .Card = each.Icon.empty() ? std::optional(each.Grade) : std::nullopt});
    }
    return info;
}

std::string Gold(int amount) { return WithGoldMultiplier(InGroupsOfThree(amount)); }
std::string Cash(int inGold) {
    return InGroupsOfThree(GameConfigProvider().GetGoldInCash(inGold, DayIncomeCash()));
}

const InfoRow* ChestRowOf(ChestQuality quality) {
    static const InfoRow stars{"StarsPack",
                               {{"StarsPackCash", "IconStarsCash"},
                                {"StarsPackStars", "PileOfCoins"},
                                {"StarsPackOrdinarySkills", "", Rare},
                                {"StarsPackLegendarySkills", "", Legendary}}};
    static const InfoRow gold{"GoldPack",
                              {{"GoldPackVip", "DailyVipIcon"},
                               {"GoldPackGold", "IconStarsCashGold"},
                               {"GoldPackLegendarySkills", "", Rare},
                               {"GoldPackEpicSkills", "", Legendary}}};
    static const InfoRow elite{"EpicPack",
                               {{"EpicPackVip", "DailyVipIcon"},
                                {"EpicPackGold", "IconStarsCashGold"},
                                {"EpicPackLegendarySkills", "", Epic},
                                {"EpicPackEpicSkills", "", Legendary}}};
    switch (quality) {
        case ChestQuality::Basic: return &stars;
        case ChestQuality::Advanced: return &gold;
        case ChestQuality::Elite: return &elite;
        default: return nullptr;
    }
}

const InfoRow& PackRowOf(Content content) {
    static const InfoRow starter{"StarterPack",
                                 {{"StarterPackGold", "PileOfCoins"},
                                  {"StarterPackCash", "Salary"},
                                  {"StarterPackStars", "StarsBag"},
                                  {"StarterPackSkills", "", Legendary}}};
    // Each of its rows names one amount; the officer's first one sums them up.
    static const InfoRow spring{"SpringPack",
                                {{"StarterPackGold", "PileOfCoins"},
                                 {"OfficerPackCash", "Salary"},
                                 {"OfficerPackStars", "StarsBag"},
                                 {"OfficerPackSkills", "", Epic}}};
    static const InfoRow officer{"OfficerPack",
                                 {{"OfficerPackGold", "IconStarsCashGold"},
                                  {"OfficerPackRareSkills", "", Rare},
                                  {"OfficerPackLegendarySkills", "", Epic},
                                  {"OfficerPackEpicSkills", "", Legendary}}};
    static const InfoRow christmas{"ChristmasPack",
                                   {{"ChristmasPackGold", "IconStarsCashGold"},
                                    {"ChristmasPackRareSkills", "", Rare},
                                    {"ChristmasPackLegendarySkills", "", Legendary},
                                    {"ChristmasPackVip", "DailyVipIcon"}}};
    static const InfoRow legendary{"LegendaryPack",
                                   {{"LegendaryPackGold", "IconStarsCashGold"},
                                    {"LegendaryPackRareSkills", "", Rare},
                                    {"LegendaryPackLegendarySkills", "", Legendary},
                                    {"LegendaryPackVip", "DailyVipIcon"}}};
    static const InfoRow supply{"AustriaSupplyPack",
                                {{"AustriaSupplyPackEpicSkills", "", Epic},
                                 {"AustriaSupplyPackCash", "Salary"},
                                 {"AustriaSupplyPackGold", "PileOfCoins"}}};
    switch (content) {
        case Content::StarterPack: return starter;
        case Content::SpringPack: return spring;
        case Content::OfficerPack: return officer;
        case Content::XmasPack: return christmas;
        case Content::LegendaryPack: return legendary;
        case Content::SupplyPack: return supply;
        default: throw ArgumentError(Format("{0} is no pack.", content));
    }
}

ShopProductInfo GetPackInfo(const std::shared_ptr<ShopProduct>& product, Content content) {
    const GameConfigProvider rules;
    const InfoRow& row = PackRowOf(content);
    if (content == Content::SupplyPack) {
        const auto& pack = rules.GetSupplyPackPresentationConfig(product->Id);
        const auto count = [](int cards) { return std::to_string(cards); };
        return Make(
            product, row,
            {{count(pack.LegendarySkillsCount), count(pack.YellowSkillsCount), count(pack.GreenSkillsCount)},
             {Cash(pack.CashInGoldAmount)},
             {Gold(pack.GoldPerDayAmount * pack.DaysCount), count(pack.DaysCount),
              Gold(pack.GoldPerDayAmount)}});
    }
    const auto& pack = rules.GetStarterPackPresentationConfig(product->Id);
    const std::string cash = Cash(pack.CashInGoldAmount), stars = InGroupsOfThree(pack.SkillPointsAmount);
    return Make(product, row,
                {{Gold(pack.GoldAmount), cash, stars}, {cash}, {stars}, {std::to_string(pack.SkillsCount)}});
}

struct SourceRow {
    std::string_view Key, Icon;
    std::vector<std::pair<GoldSource, std::string_view>> Specials;  // the text of whoever has just had it
};
const std::vector<SourceRow>& Sources() {
    using enum GoldSource;
    static const std::vector<SourceRow> rows = {
        {"MultiplierGoldPurchase",
         "PileOfCoins",
         {{GoldPurchase, "MultiplierGoldPurchaseBenefitDescriptionSpecial"}}},
        {"MultiplierMissionReward",
         "IconMultiplierMissionRewardProfit",
         {{MissionReward, "MultiplierMissionRewardBenefitDescriptionSpecial"},
          {VipCampaignStageReward, "MultiplierMissionRewardBenefitDescriptionSpecial"}}},
        {"MultiplierSocialConnectionAndAds",
         "SocialAndAds",
         {{AdsGoldReward, "MultiplierAdsBenefitSpecial"},
          {SocialNetworkConnect, "MultiplierSocialConnectionBenefitSpecial"}}},
        {"MultiplierBaseDefense",
         "IconBattleReports",
         {{BaseDefense, "MultiplierBaseDefenseBenefitDescriptionSpecial"}}}};
    return rows;
}

/// Gold of earlier logins is topped up when the player's multiplier rises.
int CompensationFor(double multiplier, const model::Player& player) {
    int gold = 0;
    for (const SocialNetworkName network : EnumValues<SocialNetworkName>())
        if (player.SocialConnections.IsExists(network))
            gold += player.SocialConnections.FirstConnectReward().Real;
    return TopUpGold(gold, player.RevenueMultiplier.GoldMultiplierValue(), multiplier);
}

}  // namespace

ShopProductInfo GetMultiplierInfo(const std::shared_ptr<InAppPurchaseProduct>& multiplier,
                                  const std::optional<ReceivedGold>& received) {
    const auto& player = GameContext::Get<model::Player>();
    const double offered = multiplier->Purchase.GoldMultiplierContent;
    ShopProductInfo info{.Tagline = Text("CoinsMultiplierAdvertisementTitle"),
                         .Summary = Text("CoinsMultiplierAdvertisementSummary"),
                         .Product = multiplier,
                         .Benefits = {}};
    for (const SourceRow& row : Sources()) {
        const std::string key(row.Key);
        ShopProductBenefit benefit{.Name = Text(key + "BenefitName"),
                                   .Description = Text(key + "BenefitDescription"),
                                   .Icon = std::string(row.Icon),
                                   .Card = {}};
        if (row.Key == "MultiplierSocialConnectionAndAds")
            benefit.Compensation = CompensationFor(offered, player);
        const auto special = received ? std::ranges::find(row.Specials, received->Source,
                                                          [](auto& each) { return each.first; })
                                      : row.Specials.end();
        if (special == row.Specials.end()) {
            info.Benefits.push_back(std::move(benefit));
            continue;
        }
        const std::string now = std::to_string(player.RevenueMultiplier.MultiplyGold(received->RawAmount));
        const std::string then = std::to_string(MultiplyGold(received->RawAmount, offered));
        const bool isBought = received->Source == GoldSource::GoldPurchase;
        benefit.Description = ui::Loc::GetFormattedTranslation(group, special->second, now,
                                                               isBought ? received->Price : then, then);
        info.Benefits.insert(info.Benefits.begin(), std::move(benefit));
    }
    return info;
}

std::optional<ShopProductInfo> GetProductInfo(const std::shared_ptr<ShopProduct>& product) {
    if (const auto* const chest = dynamic_cast<const ChestProduct*>(product.get())) {
        const InfoRow* const row = ChestRowOf(chest->ChestQuality());
        return row ? std::optional(Make(product, *row)) : std::nullopt;
    }
    const auto purchase = std::dynamic_pointer_cast<InAppPurchaseProduct>(product);
    if (!purchase) return {};
    if (purchase->Purchase.ContentType == Content::GoldMultiplier) return GetMultiplierInfo(purchase, {});
    return purchase->IsPack() ? std::optional(GetPackInfo(product, purchase->Purchase.ContentType))
                              : std::nullopt;
}

}  // namespace kestrova::shop
