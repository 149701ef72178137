#pragma once

#include "shop/products/shop_product.h"

namespace kestrova {
class SceneObject;
}

namespace kestrova::shop {

/// Buys the product, after a confirmation if the product or its price needs one. If the player can't buy it, offers him
/// the missing resources or tells him why. `onAcquired` is called after a successful purchase.
void Buy(const std::shared_ptr<ShopProduct>& product, std::function<void()> onAcquired = {});
/// Buys a product that is shown on `card`. Afterwards the bought goods fly from the card to their place, and bought
/// chests are opened at the workbench. A popup that advertises the product should close in `onAcquired` and not
/// earlier, since the player may cancel the purchase or it may fail.
void BuyFrom(const SceneObject& card, const std::shared_ptr<ShopProduct>& product,
             std::function<void()> onAcquired = {});

}  // namespace kestrova::shop
