#pragma once

#include "shop/products/shop_product.h"

namespace kestrova::shop {

int DayIncomeCash();  // the strongbox's earnings in a day, on which prices of cash depend
Color ColorOf(ResourceType resource);

/// A package of cash, stars or experience, for gold.
class PlayerResourceProduct : public ShopProduct {
public:
    explicit PlayerResourceProduct(const configuration::ResourceProduct& data)
        : ShopProduct(data.Id, ShopProductType::Resource), data_(data) {}

    ResourceType Resource() const { return data_.ResourceType; }
    int ResourceAmount() const;
    kestrova::Price Price() const override { return kestrova::Price::FromMoney(data_.Price); }
    std::string Name() const override;
    ProductLook Look() const override;
    std::vector<int> SortKey() const override;
    PlayerReward Gain() const override;
    ui::Question Question() const override;

protected:
    void StartAcquiring() override;

private:
    configuration::ResourceProduct data_;
};

/// The exact amount of a resource that the player lacks for a purchase, for gold.
class AddPlayerResourceProduct : public ShopProduct {
public:
    AddPlayerResourceProduct(ResourceType resource, int amount)
        : ShopProduct("", ShopProductType::Resource), resource_(resource), amount_(amount) {}

    kestrova::Price Price() const override;
    std::string Name() const override { return {}; }
    ProductLook Look() const override { return {}; }

protected:
    void StartAcquiring() override;

private:
    ResourceType resource_;
    int amount_;
};

}  // namespace kestrova::shop
