#pragma once

#include "engine/ui/scroll_view.h"
#include "foundation/game/offer_type.h"
#include "shop/screens/product_shelf.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

/// The player's offers of one type, side by side.
class PopupOffersAdvertisement : public ui::Popup {
    COMPONENT(PopupOffersAdvertisement, Popup)
    FIELD(Handle<Widget>, Window)  // its width depends on the number of cards, within limits
    FIELD(Handle<Label>, Summary)
    FIELD(Handle<ScrollView>, Strip)
    FIELD(Handle<ProductShelf>, Cards)

    void Setup(OfferType type) { type_ = type; }
    void Show() override;
    void ShowExample() override;

private:
    void ShowCards();

    OfferType type_ = OfferType::Resource;
    int count_ = 0;  // number of shown cards
};

}  // namespace kestrova::shop
