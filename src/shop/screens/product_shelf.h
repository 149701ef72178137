#pragma once

#include "engine/templates/templates.h"
#include "shop/products/shop_product.h"

namespace kestrova::shop {

class ProductCard;

/// Products side by side; a tap buys. Whatever was there keeps its place while the player looks, also when he has bought it
/// and can have no more: the next card would lie under the finger that has just paid.
class ProductShelf : public Component {
    COMPONENT(ProductShelf, Component)
    FIELD(Template, Card, "product_card")
    FIELD(Template, OnlyCard, "offer_card")  // of one that has all the room for itself

    /// The shelf of a section, with what is sold there now.
    void Show(ShopProductType section, ShopProducts sold);
    void Forget() { places_.clear(); }  // the player looks anew
    /// Nothing is sold here, and nothing was bought.
    bool IsEmpty() const;
    int Count() const { return int(Shown().size()); }
    std::vector<Handle<ProductCard>> Cards() const;  // also while the shop is closed

private:
    struct Place {
        std::shared_ptr<ShopProduct> Product;
        bool IsForSale = true;
        std::shared_ptr<ShopProduct> Bought = {};  // here, since he looks; none: nothing
    };
    std::vector<Place> Shown() const;
    void FillCards();
    void TurnOthersBack(ProductCard& turned);

    std::vector<Place> places_;  // of all sections that he has seen
    ShopProductType section_ = ShopProductType::Resource;
    bool isAlone_ = false;
};

}  // namespace kestrova::shop
