#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// What an offer of the shop sells.
ENUM(OfferType, Content, Resource, Special, Chests, Skills)

}  // namespace kestrova
