#pragma once

#include "foundation/game/ad_placement.h"
#include "shop/products/shop_product.h"

namespace kestrova::shop {

/// A product that the player gets for watching a video.
class AdvertisementProduct : public ShopProduct {
public:
    AdvertisementProduct(ShopProductType type, AdPlacement placement)
        : ShopProduct("", type), Placement(placement) {}

    const AdPlacement Placement;

    kestrova::Price Price() const override { return {}; }
    bool CanAcquire() const override;
    std::string Hint() const override;

protected:
    void StartAcquiring() override;
    bool IsLostAtLogin() const override { return false; }  // RewardedVideoController handles lost requests
    virtual std::vector<int> RewardArguments() const { return {}; }
    std::string Obstacle() const;  // why the player can't watch a video now; empty if he can
};

class ResourceAdvertisementProduct : public AdvertisementProduct {
public:
    ResourceAdvertisementProduct(ResourceType resource, AdPlacement placement)
        : AdvertisementProduct(ShopProductType::Resource, placement), Resource(resource) {}

    const ResourceType Resource;

    int ResourceAmount() const;
    std::string Name() const override;
    ProductLook Look() const override;
    std::vector<int> SortKey() const override;

protected:
    std::vector<int> RewardArguments() const override { return {int(Resource), ResourceAmount()}; }
};

/// Extends an active VIP subscription for watching a video.
class VipSubscriptionAdvertisementProduct : public AdvertisementProduct {
public:
    VipSubscriptionAdvertisementProduct()
        : AdvertisementProduct(ShopProductType::PowerUp, AdPlacement::VIPInShop) {}

    std::string Name() const override;
    ProductLook Look() const override;
    bool CanAcquire() const override;
    std::vector<int> SortKey() const override { return {0}; }
    ui::Question Refusal() const override;
};

}  // namespace kestrova::shop
