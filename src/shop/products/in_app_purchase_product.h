#pragma once

#include "foundation/game/player_records.h"
#include "shop/products/shop_product.h"
#include "shop/store/purchase_manager.h"

namespace kestrova::shop {

/// A product for real money: gold, a gold multiplier, a pack that comes as a chest, or a legendary soldier.
class InAppPurchaseProduct : public ShopProduct {
public:
    InAppPurchaseProduct(PurchaseManager& purchases, const configuration::InAppPurchase& purchase,
                         std::string formattedPrice);

    const configuration::InAppPurchase Purchase;
    Ref<IInAppPurchaseContext> Context;  // additional data for the server, e.g. the chosen recruit

    kestrova::Price Price() const override;
    std::string Name() const override;
    ProductLook Look() const override;
    std::vector<int> SortKey() const override;
    PlayerReward Gain() const override { return {.Money = {Purchase.GoldContent, 0}}; }
    std::optional<ChestQuality> Chest() const override;

protected:
    void StartAcquiring() override;
    bool IsLostAtLogin() const override { return false; }
    void Acquired() override;

private:
    int GoldInPack() const;

    PurchaseManager& purchases_;
    std::string price_;  // formatted by the store
};

}  // namespace kestrova::shop
