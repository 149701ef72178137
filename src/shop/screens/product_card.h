#pragma once

#include "engine/ui/controls.h"
#include "shop/products/shop_product.h"
#include "ui/controls/price_view.h"

namespace kestrova::shop {

/// A product as the player sees it, with a button that buys it.
class ProductCard : public Component {
    COMPONENT(ProductCard, Component)
    FIELD(Handle<Sprite>, Frame)
    FIELD(Handle<Label>, Name)
    FIELD(Handle<Sprite>, Picture)
    FIELD(Handle<Sprite>, Glow)
    FIELD(Handle<SceneObject>, Rays)
    FIELD(Handle<Label>, Value)
    FIELD(Handle<Sprite>, ValueIcon)
    FIELD(Handle<Label>, Description)
    FIELD(Handle<SceneObject>, Ribbon)
    FIELD(Handle<Label>, Discount)
    FIELD(Handle<SceneObject>, Tag)
    FIELD(Handle<Label>, TagText)
    FIELD(Handle<SceneObject>, NewDot)
    FIELD(Handle<ui::PriceView>, BuyButton)
    FIELD(Handle<Label>, Obstacle)

    Event<const std::shared_ptr<ShopProduct>&> Tapped;

    void Created() override;
    void Show(std::shared_ptr<ShopProduct> product);
    void Refresh();
    const std::shared_ptr<ShopProduct>& Product() const { return product_; }

private:
    void ShowPrice(const ProductLook& look);
    void ShowLabels(const ProductLook& look);

    std::shared_ptr<ShopProduct> product_;
};

}  // namespace kestrova::shop
