#pragma once

#include "foundation/event.h"

#include <optional>
#include <string>
#include <vector>

namespace kestrova::shop {

class PurchaseDelivery;

/// Purchases that were delivered while the player wasn't waiting for them: he had paid in an earlier run, or the
/// payment was delayed.
class PurchaseNews {
public:
    explicit PurchaseNews(PurchaseDelivery& delivery);

    bool HasAny() const { return !arrivals_.empty(); }
    /// Tells the player of all these purchases in one message. False if there are none.
    bool ShowNews();

private:
    struct Arrival {
        std::string ProductId;
        std::optional<int> SoldierId;
    };
    std::vector<Arrival> arrivals_;
    Connection delivery_;
};

}  // namespace kestrova::shop
