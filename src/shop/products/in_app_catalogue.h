#pragma once

#include "shop/products/in_app_purchase_product.h"

namespace kestrova::shop {

/// All products for real money that both the store and the game's configuration know. Not all of them are shown to this
/// player.
ShopProducts ListInAppProducts(PurchaseManager& purchases);
/// The products that are shown to the player. They depend on his purchases and his progress. `isProduction` false: some
/// of these rules are ignored.
ShopProducts ChooseInAppProducts(const ShopProducts& all, bool isProduction);
/// Whether the player has made any purchase for real money other than gold multipliers.
bool HasPlayerPurchasedGold(const ShopProducts& all);

}  // namespace kestrova::shop
