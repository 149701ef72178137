#pragma once

#include "shop/products/shop_product.h"

namespace kestrova::shop {

/// A VIP subscription. Extending an active subscription is cheaper than buying a new one.
class VipSubscriptionProduct : public ShopProduct {
public:
    explicit VipSubscriptionProduct(const configuration::VipSubscriptionConfig& config)
        : ShopProduct(config.Id, ShopProductType::PowerUp), config_(config) {}

    kestrova::Price Price() const override;
    std::string Name() const override;
    ProductLook Look() const override;
    std::vector<int> SortKey() const override { return {1}; }
    ui::Question Question() const override;

protected:
    void StartAcquiring() override;
    void Acquired() override;

private:
    configuration::VipSubscriptionConfig config_;
    int paid_ = 0;
};

/// Additional arsenal slots. The player can buy them only once.
class UnlockArsenalExtraSlotsProduct : public ShopProduct {
public:
    UnlockArsenalExtraSlotsProduct() : ShopProduct("", ShopProductType::PowerUp) {}

    kestrova::Price Price() const override;
    std::string Name() const override;
    ProductLook Look() const override;
    std::vector<int> SortKey() const override { return {2}; }
    Ref<ShopNewArrivalIdentity> NewArrivalIdentity() const override;
    ui::Question Question() const override;

protected:
    void StartAcquiring() override;
    void Acquired() override;
};

}  // namespace kestrova::shop
