#pragma once

#include "shop/products/in_app_purchase_product.h"

namespace kestrova::shop {

/// Everything for real money that the store sells and the game knows, whether this player sees it or not.
ShopProducts ListInAppProducts(PurchaseManager& purchases);
/// Those that suit the player: by what he has bought, and by how far he has come. Only the real game is choosy.
ShopProducts ChooseInAppProducts(const ShopProducts& all, bool isProduction);
/// A supply pack presses for a while after the player has first seen it; it stays on sale afterwards.
TimeSpan SupplyPackTimeRemaining(const ShopProduct& pack);
/// For its own sake: a multiplier does not count.
bool HasPlayerPurchasedGold(const ShopProducts& all);

}  // namespace kestrova::shop
