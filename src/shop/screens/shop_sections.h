#pragma once

#include "ui/show/shop.h"

namespace kestrova::shop {

ENUM(ShopSectionAvailabilityState, Available = 1, Unavailable, Hidden)

/// Some sections are of use in the base only, and some appear when the player has come so far.
ShopSectionAvailabilityState GetSectionAvailability(ui::ShopProductType section);

/// It has a popup of its own in place of a card. Whoever fights has no time for it.
bool IsSpecialOfferAvailable();

/// Where the shop opens when nobody says where: at offers, at what is new, at chests that wait to be opened.
ui::ShopProductType GetInitialProductsType();

}  // namespace kestrova::shop
