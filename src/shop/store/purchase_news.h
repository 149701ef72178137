#pragma once

#include "foundation/event.h"

#include <optional>
#include <string>
#include <vector>

namespace kestrova::shop {

class PurchaseDelivery;

/// What has come without being awaited: it was paid before the game ended, or took its time.
class PurchaseNews {
public:
    explicit PurchaseNews(PurchaseDelivery& delivery);

    bool HasAny() const { return !arrivals_.empty(); }
    /// Of all that the player has not heard of. False: there is nothing.
    bool Tell();

private:
    struct Arrival {
        std::string ProductId;
        std::optional<int> SoldierId;
    };
    std::vector<Arrival> arrivals_;
    Connection delivery_;
};

}  // namespace kestrova::shop
