#include "shop/screens/product_shelf.h"

#include "engine/templates/register_component.h"
#include "shop/buying.h"
#include "shop/screens/product_card.h"

namespace kestrova::shop {

REGISTER_COMPONENT(ProductShelf)

/// Whether both objects stand for the same product. The shop often recreates its products.
static bool IsSame(const ShopProduct& a, const ShopProduct& b) {
    return a.Type == b.Type && a.Id == b.Id && a.Name() == b.Name();
}

void ProductShelf::Show(ShopProductType section, ShopProducts sold) {
    section_ = section;
    bool hasBought = false;
    for (Place& place : places_) {
        if (place.Product->Type != section) continue;
        if (place.Product->IsAcquired()) place.Bought = place.Product;
        hasBought |= place.Bought != nullptr;
        const auto same =
            std::ranges::find_if(sold, [&](const auto& each) { return IsSame(*each, *place.Product); });
        place.IsForSale = same != sold.end();
        if (!place.IsForSale && place.Bought) place.Product = place.Bought;
        if (!place.IsForSale) continue;
        place.Product = *same;
        sold.erase(same);
    }
    if (!hasBought)  // a new card would move the others while the player is buying
        for (auto& fresh : sold) places_.push_back({std::move(fresh)});
    FillCards();
}

std::vector<ProductShelf::Place> ProductShelf::Shown() const {
    std::vector<Place> shown = places_;
    std::erase_if(shown, [this](const Place& each) { return each.Product->Type != section_; });
    return shown;
}

bool ProductShelf::IsEmpty() const {
    return std::ranges::none_of(
        Shown(), [](const Place& each) { return each.IsForSale || each.Product->IsAcquired(); });
}

std::vector<Handle<ProductCard>> ProductShelf::Cards() const {
    std::vector<Handle<ProductCard>> cards;
    for (SceneObject* each : Object().Children())
        if (each->IsActiveSelf()) cards.push_back(each->Get<ProductCard>());
    return cards;
}

void ProductShelf::FillCards() {
    const std::vector<Place> shown = Shown();
    const bool isAlone = shown.size() == 1;
    if (std::exchange(isAlone_, isAlone) != isAlone) Object().DestroyChildren();
    FillRows<ProductCard>(
        Object(), isAlone ? OnlyCard : Card, shown,
        [](ProductCard& card, const Place& place) { card.Show(place.Product, place.IsForSale); },
        [this](ProductCard& card) {
            Listen(card.Tapped, [&card](const auto& product) { BuyFrom(card.Object(), product); });
            Listen(card.InfoButtonClick, &ProductShelf::TurnOthersBack);
        });
}

void ProductShelf::TurnOthersBack(ProductCard& turned) {
    for (const Handle<ProductCard>& card : Cards())
        if (card.Get() != &turned) card->HideInfo();
}

}  // namespace kestrova::shop
