#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The kinds of offers in the shop.
ENUM(OfferType, Content, Resource, Special, Chests, Skills)

/// What the player gets from a resource offer. A ResourcePack has several resources.
ENUM(ResourceOfferProductType, Stars, Cash, Gold, SoldierExperience, ResourcePack = 10)

}  // namespace kestrova
