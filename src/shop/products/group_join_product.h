#pragma once

#include "model/social/social_connections.h"
#include "shop/products/shop_product.h"

namespace kestrova::shop {

/// A group in a social network. The player gets gold for joining it.
class SocialNetworkGroupJoinProduct : public ShopProduct {
public:
    explicit SocialNetworkGroupJoinProduct(const model::SocialNetworkGroup& group)
        : ShopProduct("", ShopProductType::Resource), Group(group) {}

    const model::SocialNetworkGroup Group;

    kestrova::Price Price() const override { return {}; }
    std::string Name() const override;
    ProductLook Look() const override;
    PlayerReward Gain() const override;
    std::vector<int> SortKey() const override;

protected:
    void StartAcquiring() override;
};

}  // namespace kestrova::shop
