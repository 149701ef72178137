#pragma once

#include "shop/information/shop_product_info.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::shop {

/// Advertises a gold multiplier by showing how much the received gold would have been with it. False if no
/// advertisement is due, or if there is no multiplier to offer.
bool TryAdvertiseMultiplier(const ReceivedGold& received);

/// Remembers the gold that the player has bought, won or earned by defending his base. The gold multiplier is
/// advertised later, when that interrupts nothing.
class GoldIncome {
public:
    explicit GoldIncome(model::Player& player);

    void Add(const ReceivedGold& received) { received_.push_back(received); }
    void Add(GoldSource source, int paidGold);  // `paidGold` includes the multiplier
    /// Advertises a gold multiplier if that is due. False if nothing was advertised. Forgets the received gold in any
    /// case.
    bool TryAdvertise();

private:
    model::Player& player_;
    std::vector<ReceivedGold> received_;
    Connection sources_;
};

}  // namespace kestrova::shop
