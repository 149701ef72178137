#pragma once

#include "model/shop/chest_provider.h"
#include "shop/products/shop_product.h"

namespace kestrova::shop {

/// The chests that one ChestProvider sells or gives away.
class ChestProduct : public ShopProduct {
public:
    explicit ChestProduct(const model::ChestProvider& provider)
        : ShopProduct(provider.Id(), ShopProductType::Chest), provider_(provider) {}

    std::optional<ChestQuality> Chest() const override { return provider_.Quality(); }
    int ChestsCount() const override { return provider_.ChestCount(); }
    kestrova::Price Price() const override { return provider_.CurrentPrice(); }
    std::string Name() const override;
    ProductLook Look() const override;
    bool IsVisible() const override;
    bool CanAcquire() const override { return provider_.CanSupply(); }
    std::vector<int> SortKey() const override;
    Ref<ShopNewArrivalIdentity> NewArrivalIdentity() const override;
    ui::Question Question() const override;
    std::string Hint() const override;

protected:
    void StartAcquiring() override;
    void Acquired() override;

private:
    std::string Describe() const;
    bool IsResting() const;  // whether the next chest can't be bought yet

    model::ChestProvider provider_;
};

}  // namespace kestrova::shop
