#pragma once

#include "foundation/game/price.h"
#include "foundation/game/room.h"
#include "foundation/game/soldier_class.h"

#include <functional>
#include <optional>

/// The ways into the shop.
namespace kestrova::ui {

/// The sections of the shop. Soldiers are sold where they are recruited.
ENUM(ShopProductType, Upgrade = 1, Resource, PowerUp, Chest, Offer, Soldier)

void ShowShop();  // where something is new
void ShowShop(ShopProductType section);
void ShowShop(ResourceType resource);
bool IsShopShown();
/// Whether the player can buy something of this section right now.
bool CanAcquireAny(ShopProductType section);

/// What a recruit costs in the store.
struct RookieOffer {
    kestrova::Price Price;
    double Discount = 0;  // a share of the old price
};
std::optional<RookieOffer> GetRookieOffer(SoldierClass soldierClass);  // none: he is not sold there
/// `onBought`: he is in the army.
void BuyRookie(SoldierClass soldierClass, int rookieIndex, std::function<void()> onBought);

/// The next level of something in the rooms, with the questions that belong to a purchase; a whole arsenal gets its
/// annex. `onBought`: it stands.
void BuyImprovement(RoomImprovementName improvement, std::function<void()> onBought = {});

/// Stores of some devices bring what was bought on another one only when the player asks for it.
bool CanRestorePurchases();
void RestorePurchases();  // and tells him how that went

/// The player cannot pay. Missing gold is sold in the shop; anything else he can have at once for gold or for a video,
/// and then `onCovered` is called.
void ShowCannotCoverPriceDialog(const Price& price, std::function<void()> onCovered = {});
void ShowEnterShopOffer(ResourceType missing);

}  // namespace kestrova::ui
