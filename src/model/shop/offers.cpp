#include "model/shop/offers.h"

#include "analytics/analytic_logger.h"
#include "foundation/errors.h"
#include "model/ask.h"
#include "model/player/authorized_player_prefs.h"
#include "model/shop/offer_analytics.h"
#include "networking/components/player_component.h"
#include "platform/platform.h"

#include <algorithm>

namespace kestrova::model {

static bool IsActive(const Offer& offer) { return offer.Timer.TimeRemaining() > TimeSpan(); }

std::vector<const Offer*> OffersCollection::GetOffers(OfferType type) const {
    std::vector<const Offer*> active;
    for (const Offer& offer : offers_)
        if (offer.Type == type && IsActive(offer)) active.push_back(&offer);
    return active;
}
bool OffersCollection::HasOffer(const std::string& id) const {
    return std::ranges::any_of(offers_, [&](const Offer& each) { return each.Id == id && IsActive(each); });
}
const Offer& OffersCollection::GetOffer(const std::string& id) const {
    const auto found = std::ranges::find(offers_, id, &Offer::Id);
    if (found == offers_.end()) throw ArgumentError("Player has no offer with id = " + id);
    return *found;
}
Runnables OffersCollection::GetRunnables() const { return progress_ ? Runnables{progress_} : Runnables{}; }

void OffersCollection::Update(const OffersCollectionData& data) {
    offers_ = data.Offers;
    auto& preferences = *Platform::Get().Preferences;
    for (const Offer& offer : offers_) {
        const std::string key = AuthorizedPlayerPrefs::Key(offer.Id);
        if (preferences.HasKey(key)) continue;
        preferences.SetBool(key, true);
        OfferAnalytics::LogStarted(offer);
    }
    StartRequestTimer(data.WaitingNextOffersAt);
    Updated.Raise();
}

void OffersCollection::Remove(const std::string& id) {
    std::erase_if(offers_, [&](const Offer& each) { return each.Id == id; });
    Updated.Raise();
}

/// Starts the timer for the next request of offers. It ends when the first offer expires or when the server expects new
/// offers, whichever is earlier.
void OffersCollection::StartRequestTimer(const std::optional<SimpleTimer>& waitingNextOffersAt) {
    std::optional<SimpleTimer> timer = waitingNextOffersAt;
    const auto first =
        std::ranges::min_element(offers_, {}, [](const Offer& offer) { return offer.Timer.TimeRemaining(); });
    if (first != offers_.end() && (!timer || first->Timer.TimeRemaining() < timer->TimeRemaining()))
        timer = first->Timer;
    progress_ = timer ? std::make_shared<SimpleRunnable>(*timer) : nullptr;
    completed_ = progress_ ? progress_->Completed.Connect([this] { Synchronize(); }) : Connection();
}

/// Requests the offers. Does nothing while such a request is pending, because every answer of the server calls this
/// function until the new offers are loaded.
void OffersCollection::Synchronize() {
    if (answers_) return;
    const auto request = component_.SynchronizeOffers();
    answers_ = request->Succeeded.Once([this](const OffersCollectionData& answer) { Update(answer); });
    request->Send();
}

}  // namespace kestrova::model
