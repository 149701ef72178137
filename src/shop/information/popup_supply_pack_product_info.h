#pragma once

#include "shop/information/benefit_view.h"
#include "shop/screens/product_card.h"
#include "ui/controls/price_view.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

/// What the supply pack brings today and day by day. It is bought here, too.
class PopupSupplyPackProductInfo : public ui::Popup {
    COMPONENT(PopupSupplyPackProductInfo, Popup)
    FIELD(Handle<ProductCard>, Card)
    FIELD(Handle<SceneObject>, Lights)
    FIELD(std::vector<Handle<ShopProductBenefitView>>, Rows)
    FIELD(Handle<ui::PriceView>, AcceptButton)

    void Created() override;
    void Setup(const ShopProductInfo& info);
    void Show() override;
    void Hide() override;
    void ShowExample() override;

private:
    void BuyPack();

    std::shared_ptr<ShopProduct> product_;
};

}  // namespace kestrova::shop
