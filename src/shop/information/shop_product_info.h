#pragma once

#include "shop/products/shop_product.h"

namespace kestrova::shop {

class InAppPurchaseProduct;

/// One thing that speaks for a product.
struct ShopProductBenefit {
    std::string Name;
    std::string Description;
    std::string Icon;                // a sprite
    std::optional<SkillGrade> Card;  // in place of the sprite: an unknown card of this grade
    int Compensation = 0;            // gold that the player gets on top; 0: none
};

/// What a product holds, for the player to read before he pays.
struct ShopProductInfo {
    std::string Tagline;
    std::string Summary;
    std::shared_ptr<ShopProduct> Product;
    std::vector<ShopProductBenefit> Benefits;
};

/// Of packs, chests and gold multipliers. None: its card says everything.
std::optional<ShopProductInfo> GetProductInfo(const std::shared_ptr<ShopProduct>& product);

/// Where gold comes from. Whoever has just received some sees what a multiplier had made of it.
ENUM(GoldSource, MissionReward = 1, GoldPurchase, BaseDefense, AdsGoldReward, SocialNetworkConnect,
     VipCampaignStageReward)

struct ReceivedGold {
    GoldSource Source{};
    int RawAmount = 0;    // before the player's multiplier
    std::string Price{};  // of bought gold, as the store writes it
};
ShopProductInfo GetMultiplierInfo(const std::shared_ptr<InAppPurchaseProduct>& multiplier,
                                  const std::optional<ReceivedGold>& received);

}  // namespace kestrova::shop
