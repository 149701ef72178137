#include "shop/offers/offer_advertisement_scheduler.h"

#include "foundation/constants.h"
#include "model/player/authorized_player_prefs.h"
#include "platform/platform.h"

namespace kestrova::shop {

using enum OfferType;

constexpr double TIME_TO_SHOW_OFFERS_POPUP = 1800;  // seconds

static std::vector<OfferType> Existing(const model::OffersCollection& offers, std::vector<OfferType> types) {
    std::erase_if(types, [&](OfferType type) { return !offers.HasOffers(type); });
    return types;
}

std::vector<OfferType> OfferAdvertisementScheduler::ChooseFirst(const model::OffersCollection& offers,
                                                                double now) {
    platform::Preferences& preferences = *Platform::Get().Preferences;
    const std::string key = model::AuthorizedPlayerPrefs::Key(Constants::PlayerPrefsKeys::WAS_OFFER_SHOW);
    if (offers.IsEmpty() || preferences.GetBool(key)) return {};
    preferences.SetBool(key, true);
    nextAt_ = now + TIME_TO_SHOW_OFFERS_POPUP;
    return Existing(offers, {Special, offers.HasOffers(Content) ? Content : Resource});
}

std::vector<OfferType> OfferAdvertisementScheduler::ChooseForArrival(const model::OffersCollection& offers,
                                                                     double now) {
    if (auto first = ChooseFirst(offers, now); !first.empty()) return first;
    if (offers.IsEmpty() || now < nextAt_) return {};
    const bool isFirstOfThisRun = nextAt_ == 0;
    nextAt_ = now + TIME_TO_SHOW_OFFERS_POPUP;
    if (isFirstOfThisRun) return Existing(offers, {Special, Resource});
    const auto all = Existing(offers, EnumValues<OfferType>());
    return all.empty() ? all : std::vector{all[std::size_t(Random.Range(0, int(all.size())))]};
}

}  // namespace kestrova::shop
