#pragma once

#include "records/shop_data.h"

namespace kestrova::model::OfferAnalytics {

void LogStarted(const OfferData& offer);
void LogPurchased(const OfferData& offer, bool isInShop);

}  // namespace kestrova::model::OfferAnalytics
