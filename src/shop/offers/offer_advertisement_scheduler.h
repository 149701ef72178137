#pragma once

#include "foundation/game/offer_type.h"
#include "foundation/random.h"
#include "model/shop/offers.h"

namespace kestrova::shop {

/// Decides when offers are advertised: the player's very first offers as soon as they arrive, later ones at the start
/// of the game and then every 30 minutes at most.
class OfferAdvertisementScheduler {
public:
    kestrova::Random Random;

    /// The types of offers to advertise to a player who has just entered his base. `now`: seconds since the start of
    /// the game.
    std::vector<OfferType> ChooseForArrival(const model::OffersCollection& offers, double now);
    /// The types of the player's very first offers. Empty if offers were advertised to him on this device before.
    std::vector<OfferType> ChooseFirst(const model::OffersCollection& offers, double now);

private:
    double nextAt_ = 0;
};

}  // namespace kestrova::shop
