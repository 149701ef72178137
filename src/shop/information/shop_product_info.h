#pragma once

#include "shop/products/shop_product.h"

namespace kestrova::shop {

class InAppPurchaseProduct;

/// One benefit of a product, e.g. a part of its contents.
struct ShopProductBenefit {
    std::string Name;
    std::string Description;
    std::string Icon;                // a sprite
    std::optional<SkillGrade> Card;  // if set, an unknown skill card of this grade is shown instead of Icon
    int CompensationAmount = 0;      // extra gold that the player gets; 0: none
};

/// A description of a product, which the player can read before he buys it.
struct ShopProductInfo {
    std::string Tagline;
    std::string Summary;
    std::shared_ptr<ShopProduct> Product;
    std::vector<ShopProductBenefit> Benefits;
};

/// Describes packs, chests and gold multipliers. Empty for products whose card says everything.
std::optional<ShopProductInfo> GetProductInfo(const std::shared_ptr<ShopProduct>& product);

/// Where the player's gold has come from. An advertisement shows how much it would have been with a gold multiplier.
ENUM(GoldSource, MissionReward = 1, GoldPurchase, BaseDefense, AdsGoldReward, SocialNetworkConnect,
     VipCampaignStageReward)

struct ReceivedGold {
    GoldSource Source{};
    int RawAmount = 0;  // the amount without the player's multiplier
    /// What the player has paid for the gold, formatted by the store; only for GoldPurchase.
    std::string Price{};
};
ShopProductInfo GetMultiplierInfo(const std::shared_ptr<InAppPurchaseProduct>& multiplier,
                                  const std::optional<ReceivedGold>& received);

}  // namespace kestrova::shop
