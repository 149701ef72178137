#pragma once

#include "foundation/event.h"
#include "records/shop_data.h"

namespace kestrova::networking {
class PlayerComponent;
}

namespace kestrova::model {

/// A product for real money that is available for a limited time.
using Offer = OfferData;

/// The player's offers. Keep ids instead of references, because new data from the server replace the objects.
class OffersCollection {
public:
    explicit OffersCollection(networking::PlayerComponent& component) : component_(component) {}

    Event<> Updated;

    bool IsEmpty() const { return offers_.empty(); }
    std::vector<const Offer*> GetOffers(OfferType type) const;  // without expired offers
    bool HasOffers(OfferType type) const { return !GetOffers(type).empty(); }
    bool HasOffer(const std::string& id) const;  // also false if the offer has expired
    /// Also finds expired offers. Throws ArgumentError if there is no such offer.
    const Offer& GetOffer(const std::string& id) const;
    Runnables GetRunnables() const;

    void Update(const OffersCollectionData& data);
    void Remove(const std::string& id);  // call it after the purchase
    void Synchronize();

private:
    void StartRequestTimer(const std::optional<SimpleTimer>& waitingNextOffersAt);

    networking::PlayerComponent& component_;
    std::vector<Offer> offers_;
    std::shared_ptr<SimpleRunnable> progress_;  // runs until the next request for offers
    Connection completed_, answers_;
};

}  // namespace kestrova::model
