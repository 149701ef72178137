#pragma once

#include "shop/products/shop_product.h"

namespace kestrova::shop {

/// What a tap on a product does: asks whether the player means it, helps him to what he lacks, or says why it cannot be.
/// `onAcquired` is called when he has it.
void Buy(const std::shared_ptr<ShopProduct>& product, std::function<void()> onAcquired = {});

}  // namespace kestrova::shop
