#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// What an offer of the shop sells.
ENUM(OfferType, Content, Resource, Special, Chests, Skills)

/// What a player receives from an offer of resources; a pack holds several kinds.
ENUM(ResourceOfferProductType, Stars, Cash, Gold, SoldierExperience, ResourcePack = 10)

}  // namespace kestrova
