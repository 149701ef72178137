#pragma once

#include "shop/information/shop_product_info.h"

namespace kestrova::shop {

/// Whether a product holds more than its card can say.
bool HasInformation(const ShopProduct& product);
/// Shows it in the popup that suits the product.
void ShowInformation(const std::shared_ptr<ShopProduct>& product);

// The same as an invitation to the shop.
/// At once. `onAccept` is called when the player has gone there.
void ShowAdvertisement(const ShopProductInfo& info, std::function<void()> onAccept);
/// When nothing more important waits. He must say that he has seen it.
void ShowImportantAdvertisementQueued(const ShopProductInfo& info);

}  // namespace kestrova::shop
