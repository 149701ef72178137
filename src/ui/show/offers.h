#pragma once

#include "foundation/game/offer_type.h"

#include <functional>

/// Opens the popups that advertise offers, the VIP subscription and another game.
namespace kestrova::ui {

/// Queues the popup for offers of this type. Does nothing if there are no such offers.
void ShowOfferAdvertisement(OfferType type);

/// True if the VIP subscription should be offered now: the player can buy it and has none, his rating is high enough,
/// he has just beaten another player, and he has not seen this offer for a day.
bool IsNeedOfferVip();
void UpdateLastOfferDate();  // call it when the VIP subscription is offered
void ShowVipOffer();
void ShowVipCongratulation(std::function<void()> onAccept);

/// Advertises another game of ours. The popup's button opens its store page.
void ShowTrooperAdvert(std::function<void()> onClose);

}  // namespace kestrova::ui
