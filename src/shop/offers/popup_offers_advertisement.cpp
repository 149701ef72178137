#include "shop/offers/popup_offers_advertisement.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "shop/products/offer_product.h"
#include "shop/shop.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::shop {

REGISTER_COMPONENT(PopupOffersAdvertisement)

void PopupOffersAdvertisement::Show() {
    Popup::Show();
    if (!ui::MenuScreensController::IsGoingBack()) {
        count_ = 0;
        Cards->ForgetPlaces();
    }
    whileShown_ = TheShop().ProductsListUpdated.Connect([this] { ShowCards(); });
    ShowCards();
}

void PopupOffersAdvertisement::ShowCards() {
    const ShopProducts offers = TheShop().GetOfferShopProducts(type_);
    if (offers.empty()) return Hide();  // the last offer was bought or has ended
    const auto& first = dynamic_cast<const OfferProduct&>(*offers.front());
    SetCaption(first.Name());
    Summary->Text = first.Summary();
    Cards->Show(ShopProductType::Offer, offers);
    const int count = Cards->Count();
    // The number of cards hasn't changed: keep the width and the scroll position.
    if (std::exchange(count_, count) == count) return;
    constexpr float narrowest = 640, widest = 980, card = 222, onlyCard = 864, edges = 76;
    Window->Width =
        count == 1 ? onlyCard + edges : std::clamp(float(count) * card + edges, narrowest, widest);
    Ui::Get().Arrange();  // computes the new cards' positions
    Strip->ResetPosition();
}

void PopupOffersAdvertisement::ShowExample() {
    for (const OfferType type : {OfferType::Content, OfferType::Resource, OfferType::Special})
        if (!TheShop().GetOfferShopProducts(type).empty()) Setup(type);
    Show();
}

}  // namespace kestrova::shop
