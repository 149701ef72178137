#include "foundation/constants.h"
#include "shop/offers/popup_offers_advertisement.h"
#include "shop/offers/popup_special_offer.h"
#include "shop/shop.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/offers.h"

namespace kestrova::ui {

using namespace Constants::PopupsPriorities;

void ShowOfferAdvertisement(OfferType type) {
    if (shop::TheShop().GetOfferShopProducts(type).empty()) return;
    if (type == OfferType::Special) {
        if (const auto popup = PopupManager::GetPopup<shop::PopupSpecialOffer>())
            PopupManager::QueuePopup(SPECIAL_OFFER_POPUP, *popup);
    } else if (const auto popup = PopupManager::GetPopup<shop::PopupOffersAdvertisement>()) {
        popup->Setup(type);
        PopupManager::QueuePopup(OFFER_POPUP, *popup);
    }
}

}  // namespace kestrova::ui
