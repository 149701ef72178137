#pragma once

#include "engine/templates/templates.h"
#include "shop/products/shop_product.h"

namespace kestrova::shop {

class ProductCard;

/// A row of product cards; a tap on a price buys the product. While the player looks at them, all cards keep their
/// places, even those of products that are sold out. Otherwise another card could move under the finger that has just
/// bought something.
class ProductShelf : public Component {
    COMPONENT(ProductShelf, Component)
    FIELD(Template, Card, "product_card")
    FIELD(Template, OnlyCard, "offer_card")  // larger, for a single product

    /// Shows a section. `sold`: the products that it sells now.
    void Show(ShopProductType section, ShopProducts sold);
    void ForgetPlaces() { places_.clear(); }  // the next Show arranges the cards anew
    /// Whether the section neither sells anything nor shows anything that the player has bought.
    bool IsEmpty() const;
    int Count() const { return int(Shown().size()); }
    std::vector<Handle<ProductCard>> Cards() const;  // valid also while the shop is closed

private:
    struct Place {
        std::shared_ptr<ShopProduct> Product;
        bool IsForSale = true;
        /// The product that the player has bought at this place of the shelf since the shop was opened. Null: none.
        std::shared_ptr<ShopProduct> Bought = {};
    };
    std::vector<Place> Shown() const;
    void FillCards();
    void TurnOthersBack(ProductCard& turned);

    std::vector<Place> places_;  // the places of all sections that were shown
    ShopProductType section_ = ShopProductType::Resource;
    bool isAlone_ = false;
};

}  // namespace kestrova::shop
