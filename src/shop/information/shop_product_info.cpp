#include "shop/information/shop_product_info.h"

#include "configuration/game_config_provider.h"
#include "foundation/asset_names.h"
#include "foundation/game/gold_multiplier.h"
#include "foundation/text_utils.h"
#include "model/player/player.h"
#include "shop/products/in_app_purchase_product.h"
#include "shop/products/resource_products.h"
#include "ui/rewards/chest.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

using Content = configuration::InAppPurchaseContentType;

namespace {

constexpr const char* group = "PopupProductInfo";
std::string Text(const std::string& key) { return ui::Loc::GetTranslation(group, key); }

/// Describes a chest and its contents. Text keys begin with the name of the content: "GoldPackVip" + "BenefitName" or
/// "BenefitDescription". `values[i]` fills the placeholders in the description of content `i`.
ShopProductInfo Describe(const std::shared_ptr<ShopProduct>& product, const ui::Chest& chest,
                         const std::vector<std::vector<std::string>>& values) {
    ShopProductInfo info{.Tagline = Text(chest.Text + "AdvertisementTitle"),
                         .Summary = Text(chest.Text + "AdvertisementSummary"),
                         .Product = product};
    for (std::size_t i = 0; i < chest.Contents.size(); ++i) {
        const ui::ChestContent& each = chest.Contents[i];
        std::vector<std::string> own = i < values.size() ? values[i] : std::vector<std::string>();
        own.resize(3);
        info.Benefits.push_back({.Name = Text(each.Text + "BenefitName"),
                                 .Description = ui::Loc::GetFormattedTranslation(
                                     group, each.Text + "BenefitDescription", own[0], own[1], own[2]),
                                 .Icon = each.Icon,
                                 .Card = each.Card});
    }
    return info;
}

std::string Gold(int amount) { return WithGoldMultiplier(InGroupsOfThree(amount)); }
std::string Cash(int inGold) {
    return InGroupsOfThree(GameConfigProvider().GetGoldInCash(inGold, DayIncomeCash()));
}

/// The amounts in a pack, one list for the description of each content. Empty for chests, whose contents are random.
std::vector<std::vector<std::string>> AmountsIn(const ShopProduct& product, const ui::Chest& chest) {
    const GameConfigProvider rules;
    if (!chest.Pack) return {};
    if (chest.Pack == Content::SupplyPack) {
        const auto& pack = rules.GetSupplyPackPresentationConfig(product.Id);
        const auto count = [](int cards) { return std::to_string(cards); };
        return {
            {count(pack.LegendarySkillsCount), count(pack.YellowSkillsCount), count(pack.GreenSkillsCount)},
            {Cash(pack.CashInGoldAmount)},
            {Gold(pack.GoldPerDayAmount * pack.DaysCount), count(pack.DaysCount),
             Gold(pack.GoldPerDayAmount)}};
    }
    const auto& pack = rules.GetStarterPackPresentationConfig(product.Id);
    const std::string cash = Cash(pack.CashInGoldAmount), stars = InGroupsOfThree(pack.SkillPointsAmount);
    return {{Gold(pack.GoldAmount), cash, stars}, {cash}, {stars}, {std::to_string(pack.SkillsCount)}};
}

struct SourceRow {
    std::string_view Key, Icon;
    // Keys of the descriptions for players who have just received gold from the given source.
    std::vector<std::pair<GoldSource, std::string_view>> Specials;
};
const std::vector<SourceRow>& Sources() {
    using enum GoldSource;
    static const std::vector<SourceRow> rows = {
        {"MultiplierGoldPurchase",
         Constants::Sprites::MULTIPLIER_GOLD_PURCHASE_BENEFIT,
         {{GoldPurchase, "MultiplierGoldPurchaseBenefitDescriptionSpecial"}}},
        {"MultiplierMissionReward",
         Constants::Sprites::MULTIPLIER_MISSION_REWARD_BENEFIT,
         {{MissionReward, "MultiplierMissionRewardBenefitDescriptionSpecial"},
          {VipCampaignStageReward, "MultiplierMissionRewardBenefitDescriptionSpecial"}}},
        {"MultiplierSocialConnectionAndAds",
         Constants::Sprites::MULTIPLIER_SOCIAL_AND_ADS_BENEFIT,
         {{AdsGoldReward, "MultiplierAdsBenefitSpecial"},
          {SocialNetworkConnect, "MultiplierSocialConnectionBenefitSpecial"}}},
        {"MultiplierBaseDefense",
         Constants::Sprites::MULTIPLIER_BASE_DEFENSE_BENEFIT,
         {{BaseDefense, "MultiplierBaseDefenseBenefitDescriptionSpecial"}}}};
    return rows;
}

/// The gold that the player gets at once when he buys this multiplier. It also increases the rewards that he has
/// already received for connecting social networks.
int CompensationFor(double multiplier, const model::Player& player) {
    int gold = 0;
    for (const SocialNetworkName network : EnumValues<SocialNetworkName>())
        if (player.SocialConnections.IsExists(network))
            gold += player.SocialConnections.FirstConnectReward().Real;
    return ExtraGoldAfterUpgrade(gold, player.RevenueMultiplier.GoldMultiplierValue(), multiplier);
}

}  // namespace

ShopProductInfo GetMultiplierInfo(const std::shared_ptr<InAppPurchaseProduct>& multiplier,
                                  const std::optional<ReceivedGold>& received) {
    const auto& player = model::ThePlayer();
    const double offered = multiplier->Purchase.GoldMultiplierContent;
    ShopProductInfo info{.Tagline = Text("CoinsMultiplierAdvertisementTitle"),
                         .Summary = Text("CoinsMultiplierAdvertisementSummary"),
                         .Product = multiplier};
    for (const SourceRow& row : Sources()) {
        const std::string key(row.Key);
        ShopProductBenefit benefit{.Name = Text(key + "BenefitName"),
                                   .Description = Text(key + "BenefitDescription"),
                                   .Icon = std::string(row.Icon)};
        if (row.Key == "MultiplierSocialConnectionAndAds")
            benefit.CompensationAmount = CompensationFor(offered, player);
        const auto special = received ? std::ranges::find(row.Specials, received->Source,
                                                          [](auto& each) { return each.first; })
                                      : row.Specials.end();
        if (special == row.Specials.end()) {
            info.Benefits.push_back(std::move(benefit));
            continue;
        }
        const std::string now = InGroupsOfThree(player.RevenueMultiplier.MultiplyGold(received->RawAmount));
        const std::string then = InGroupsOfThree(MultiplyGold(received->RawAmount, offered));
        const bool isBought = received->Source == GoldSource::GoldPurchase;
        benefit.Description = ui::Loc::GetFormattedTranslation(group, special->second, now,
                                                               isBought ? received->Price : then, then);
        info.Benefits.insert(info.Benefits.begin(), std::move(benefit));
    }
    return info;
}

std::optional<ShopProductInfo> GetProductInfo(const std::shared_ptr<ShopProduct>& product) {
    if (const auto quality = product->Chest()) {
        const ui::Chest& chest = ui::Chest::Of(*quality);
        if (chest.Contents.empty()) return {};
        return Describe(product, chest, AmountsIn(*product, chest));
    }
    const auto purchase = std::dynamic_pointer_cast<InAppPurchaseProduct>(product);
    if (!purchase || purchase->Purchase.ContentType != Content::GoldMultiplier) return {};
    return GetMultiplierInfo(purchase, {});
}

}  // namespace kestrova::shop
