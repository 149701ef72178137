#pragma once

#include "foundation/game/offer_type.h"

#include <functional>

/// Offers and VIP present themselves.
namespace kestrova::ui {

/// In turn with whatever else is to be presented. Without an offer of this kind nothing happens.
void ShowOfferAdvertisement(OfferType type);

/// Whether it is time to tell the player of VIP: he has just won against another army, and has not heard of it today.
bool IsNeedOfferVip();
void UpdateLastOfferDate();  // he hears of it now
void ShowVipOffer();
void ShowVipCongratulation(std::function<void()> onAccept);

/// Another game of ours. Its store page is shown once.
void ShowTrooperAdvert(std::function<void()> onClose);

}  // namespace kestrova::ui
