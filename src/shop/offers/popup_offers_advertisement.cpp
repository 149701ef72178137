#include "shop/offers/popup_offers_advertisement.h"

#include "engine/templates/register_component.h"
#include "engine/ui/layout.h"
#include "engine/ui/ui.h"
#include "model/game_context.h"
#include "shop/buying.h"
#include "shop/products/offer_product.h"
#include "shop/shop.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

REGISTER_COMPONENT(PopupOffersAdvertisement)

void PopupOffersAdvertisement::Show() {
    Popup::Show();
    auto* const shop = GameContext::Find<Shop>();
    if (!shop) return;  // a developer looks at it alone
    count_ = 0;
    updated_ = shop->ProductsListUpdated.Connect([this] { ShowCards(); });
    ShowCards();
}

void PopupOffersAdvertisement::Hide() {
    updated_.Disconnect();
    Popup::Hide();
}

void PopupOffersAdvertisement::ShowCards() {
    const ShopProducts offers = GameContext::Get<Shop>().GetOffers(type_);
    if (offers.empty()) return Hide();  // the last one is bought, or over
    const std::string& pack = dynamic_cast<const OfferProduct&>(*offers.front()).Offer.PackId;
    SetCaption(ui::Loc::GetTranslation("PopupProductInfo", pack + "AdvertisementTitle"));
    Summary->Text = ui::Loc::GetTranslation("PopupProductInfo", pack + "AdvertisementSummary");
    FillRows<ProductCard>(
        *Cards, Card, offers, [](ProductCard& card, const auto& product) { card.Show(product); },
        [this](ProductCard& card) {
            Listen(card.Tapped, [&card](const auto& product) { BuyFrom(card.Object(), product); });
        });
    if (std::exchange(count_, offers.size()) == offers.size()) return;  // he may have slid to one of them
    constexpr float narrowest = 640, widest = 980, card = 222, edges = 76;
    Window->Width = std::clamp(float(offers.size()) * card + edges, narrowest, widest);
    Cards->Get<Layout>()->Reposition();
    Ui::Get().Arrange();  // new cards have no place yet
    Strip->ResetPosition();
}

void PopupOffersAdvertisement::ShowExample() {
    const auto* const shop = GameContext::Find<Shop>();
    for (const OfferType type : {OfferType::Content, OfferType::Resource, OfferType::Special})
        if (shop && !shop->GetOffers(type).empty()) Setup(type);
    Show();
}

}  // namespace kestrova::shop
