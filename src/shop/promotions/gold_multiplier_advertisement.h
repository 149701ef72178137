#pragma once

#include "shop/information/shop_product_info.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::shop {

/// Shows who has just received gold what a multiplier had made of it; seldom enough to be read. False: not now.
bool TryAdvertiseMultiplier(const ReceivedGold& received);

/// Gold that the player has bought, won or earned by defending his base. Nobody interrupts him there; he hears of the
/// multiplier when he rests.
class GoldIncome {
public:
    explicit GoldIncome(model::Player& player);

    void Add(const ReceivedGold& received) { received_.push_back(received); }
    void Add(GoldSource source, int paidGold);  // with the multiplier that he has
    /// False: there was none since the last time, or this is not the moment.
    bool TryAdvertise();

private:
    model::Player& player_;
    std::vector<ReceivedGold> received_;
    Connection sources_;
};

}  // namespace kestrova::shop
