#pragma once

#include "shop/information/shop_product_info.h"

namespace kestrova::shop {

/// Whether ShowProductInfo can tell more about the product than its card does.
bool HasProductInfo(const ShopProduct& product);
/// Describes the product in a popup. Does nothing if HasProductInfo is false.
void ShowProductInfo(const std::shared_ptr<ShopProduct>& product);

// Advertisements: popups that describe a product and lead to the shop.
/// Opens at once. `onAccept` is called when the player taps the button that leads to the shop.
void ShowAdvertisement(const ShopProductInfo& info, std::function<void()> onAccept);
/// Opens when no popup with a higher priority is waiting. The player must confirm it.
void ShowImportantAdvertisementQueued(const ShopProductInfo& info);

}  // namespace kestrova::shop
