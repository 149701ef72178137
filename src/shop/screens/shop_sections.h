#pragma once

#include "ui/show/shop.h"

namespace kestrova::shop {

ENUM(ShopSectionAvailabilityState, Available = 1, Unavailable, Hidden)

/// Whether the player can open a section. Some are available only in the base, others only after he has unlocked them.
ShopSectionAvailabilityState GetSectionAvailability(ui::ShopProductType section);

/// Whether there is a special offer, which has its own popup instead of a card. It's available only in the base.
bool IsSpecialOfferAvailable();

/// The section that the shop opens by default: offers, else new products, else chests if the player has some to open,
/// else power-ups or resources.
ui::ShopProductType GetInitialProductsType();

}  // namespace kestrova::shop
