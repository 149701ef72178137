#pragma once

#include "foundation/event.h"
#include "records/shop_data.h"

namespace kestrova::networking {
class PlayerComponent;
}

namespace kestrova::model {

/// Something for real money that the player can have for a short time only.
using Offer = OfferData;

/// The player's offers. Each answer brings new ones: keep their ids.
class OffersCollection {
public:
    explicit OffersCollection(networking::PlayerComponent& component) : component_(component) {}

    Event<> Updated;

    bool IsEmpty() const { return offers_.empty(); }
    std::vector<const Offer*> GetOffers(OfferType type) const;  // that are not over
    bool HasOffers(OfferType type) const { return !GetOffers(type).empty(); }
    bool HasOffer(const std::string& id) const;          // likewise
    const Offer& GetOffer(const std::string& id) const;  // over or not; none: ArgumentError
    Runnables GetRunnables() const;

    void Update(const OffersCollectionData& data);
    void Remove(const std::string& id);  // it is bought, as the server will say, too
    void Synchronize();

private:
    void StartProgress(const std::optional<SimpleTimer>& waitingNextOffersAt);

    networking::PlayerComponent& component_;
    std::vector<Offer> offers_;
    std::shared_ptr<SimpleRunnable> progress_;  // until others can be asked for
    Connection completed_, answers_;
};

}  // namespace kestrova::model
