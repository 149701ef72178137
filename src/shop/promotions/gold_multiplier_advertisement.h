#pragma once

#include "shop/information/shop_product_info.h"

namespace kestrova::shop {

/// Shows who has just received gold what a multiplier had made of it; seldom enough to be read. False: not now.
bool TryAdvertiseMultiplier(const ReceivedGold& received);

}  // namespace kestrova::shop
