#pragma once

#include "shop/products/shop_product.h"

namespace kestrova {
class SceneObject;
}

namespace kestrova::shop {

/// What a tap on a product does: asks whether the player means it, helps him to what he lacks, or says why it cannot be.
/// `onAcquired` is called when he has it.
void Buy(const std::shared_ptr<ShopProduct>& product, std::function<void()> onAcquired = {});
/// The same for a card, wherever it is shown: what is bought flies from it to where it is kept, a new soldier is greeted,
/// chests are opened. A window that only praises the product closes when it `onAcquired` hears that the player has it, not
/// before: he may be refused, or think again.
void BuyFrom(const SceneObject& card, const std::shared_ptr<ShopProduct>& product,
             std::function<void()> onAcquired = {});

}  // namespace kestrova::shop
