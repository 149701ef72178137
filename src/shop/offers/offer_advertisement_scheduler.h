#pragma once

#include "foundation/game/offer_type.h"
#include "foundation/random.h"
#include "model/shop/offers.h"

namespace kestrova::shop {

/// Decides which offers present themselves: the player's very first ones when they arrive, later ones at the start of the
/// game and then now and again.
class OfferAdvertisementScheduler {
public:
    kestrova::Random Random;

    /// The player has come to his base. `now`: seconds since the game was opened.
    std::vector<OfferType> ChooseForArrival(const model::OffersCollection& offers, double now);
    /// His offers have changed. Only those that he has never seen any of are news.
    std::vector<OfferType> ChooseFirst(const model::OffersCollection& offers, double now);

private:
    double nextAt_ = 0;
};

}  // namespace kestrova::shop
