#pragma once

#include "configuration/document/shop_config.h"
#include "shop/products/shop_product.h"

namespace kestrova::shop {

/// The product of the pack in the shop. Null if the pack isn't on sale.
std::shared_ptr<ShopProduct> FindPack(configuration::InAppPurchaseContentType pack);

/// Advertises the next pack or chest that wasn't advertised yet to this account on this device: first the seasonal
/// packs, then the officer pack or the elite chest. False if none is left.
bool ShowSecondChestAdvertisement();
/// Each of these functions advertises one pack, if it's on sale. A seasonal pack is advertised only once. After that,
/// or if it isn't on sale, the starter pack is advertised instead.
void ShowXmasPackAdvertisement();
void ShowSpringPackAdvertisement();
void ShowStarterPackAdvertisement();
void ShowLegendaryPackAdvertisement();
void ShowSupplyPackAdvertisement();

}  // namespace kestrova::shop
