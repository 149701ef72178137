#pragma once

#include "shop/information/benefit_view.h"
#include "shop/screens/product_card.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

/// A product's card beside a list of its benefits. A tap on the card buys the product.
class PopupProductInfo : public ui::Popup {
    COMPONENT(PopupProductInfo, Popup)
    FIELD(Handle<ProductCard>, Card)
    FIELD(Handle<SceneObject>, Lights)  // the parent of the light effects behind the card
    FIELD(std::vector<Handle<ShopProductBenefitView>>, Rows)

    void Created() override;
    void Show() override;
    void Hide() override;

protected:
    void ShowProduct(const ShopProductInfo& info);
    void Buy();

private:
    void Products_Updated();

    std::shared_ptr<ShopProduct> product_;
};

}  // namespace kestrova::shop
