#pragma once

#include "shop/products/shop_product.h"

namespace kestrova::shop {

/// VIP for some days; cheaper for those who have it already.
class VipSubscriptionProduct : public ShopProduct {
public:
    explicit VipSubscriptionProduct(const configuration::VipSubscriptionConfig& config)
        : ShopProduct(config.Id, ShopProductType::PowerUp), config_(config) {}

    kestrova::Price Price() const override;
    std::string Name() const override;
    ProductLook Look() const override;
    std::vector<int> Place() const override { return {1}; }
    ui::Question Question() const override;

protected:
    void StartAcquiring() override;
    void Acquired() override;

private:
    configuration::VipSubscriptionConfig config_;
    int paid_ = 0;
};

/// More room for cards, once and for all.
class UnlockArsenalExtraSlotsProduct : public ShopProduct {
public:
    UnlockArsenalExtraSlotsProduct() : ShopProduct("", ShopProductType::PowerUp) {}

    kestrova::Price Price() const override;
    std::string Name() const override;
    ProductLook Look() const override;
    std::vector<int> Place() const override { return {2}; }
    bool IsNewArrival() const override;
    void SetViewed() override;
    ui::Question Question() const override;

protected:
    void StartAcquiring() override;
    void Acquired() override;
};

}  // namespace kestrova::shop
