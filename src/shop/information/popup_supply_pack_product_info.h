#pragma once

#include "shop/information/popup_product_info.h"
#include "ui/controls/price_view.h"

namespace kestrova::shop {

/// What the supply pack brings today and day by day. Its card and its button buy it.
class PopupSupplyPackProductInfo : public PopupProductInfo {
    COMPONENT(PopupSupplyPackProductInfo, PopupProductInfo)
    FIELD(Handle<ui::PriceView>, AcceptButton)

    void Created() override;
    void Setup(const ShopProductInfo& info);
    void ShowExample() override;
};

}  // namespace kestrova::shop
