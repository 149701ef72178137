#pragma once

#include "foundation/game/price.h"
#include "foundation/game/room.h"
#include "foundation/game/soldier_class.h"

#include <functional>
#include <optional>

/// Opens the shop, or buys its products from other screens.
namespace kestrova::ui {

/// The sections of the shop. `Soldier` is none of them: soldiers are sold on the recruitment screen.
ENUM(ShopProductType, Upgrade = 1, Resource, PowerUp, Chest, Offer, Soldier)

void ShowShop();  // opens the section with new products, if any
void ShowShop(ShopProductType section);
void ShowShop(ResourceType resource);
bool IsShopShown();
/// True if the player can buy a product of this section now.
bool CanAcquireAny(ShopProductType section);

/// The price of a recruit.
struct RookieOffer {
    kestrova::Price Price;
    double Discount = 0;  // share of the old price
};
std::optional<RookieOffer> GetRookieOffer(SoldierClass soldierClass);  // none if this class is not for sale
/// `onBought` is called when the soldier is in the army.
void BuyRookie(SoldierClass soldierClass, int rookieIndex, std::function<void()> onBought);

/// Buys the next level of an improvement of the base, after the player has confirmed the price. For a fully upgraded
/// arsenal, it buys extra slots instead. `onBought` is called after the purchase.
void BuyImprovement(RoomImprovementName improvement, std::function<void()> onBought = {});

/// True on devices whose store restores purchases from other devices only on the player's request.
bool CanRestorePurchases();
void RestorePurchases();  // also tells the player whether this has succeeded

/// Call it for a price that the player can't pay. If he lacks gold, a dialog offers to open the shop. He can get other
/// resources in the dialog itself, for gold or for a video. `onCovered` is called when he can pay.
void ShowCannotCoverPriceDialog(const Price& price, std::function<void()> onCovered = {});
void ShowEnterShopOffer(ResourceType missing);

}  // namespace kestrova::ui
