#pragma once

#include "configuration/document/shop_config.h"
#include "shop/products/shop_product.h"

namespace kestrova::shop {

std::shared_ptr<ShopProduct> FindPack(configuration::InAppPurchaseContentType pack);  // none: not on sale

/// Packs and the elite chest present themselves to whoever knows the workbench: one at a time, each once for an account
/// on this device. False: there is nothing left to present.
bool ShowSecondChestAdvertisement();
/// When the workbench has just been unlocked. Those of the season once, afterwards the starter pack.
void ShowXmasPackAdvertisement();
void ShowSpringPackAdvertisement();
void ShowStarterPackAdvertisement();
void ShowLegendaryPackAdvertisement();
void ShowSupplyPackAdvertisement();

}  // namespace kestrova::shop
