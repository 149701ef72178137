#pragma once

#include "shop/information/popup_product_info.h"
#include "ui/controls/price_view.h"

namespace kestrova::shop {

/// Describes what the player gets from the supply pack at once and on each following day. A tap on the card or
/// AcceptButton buys the pack.
class PopupSupplyPackProductInfo : public PopupProductInfo {
    COMPONENT(PopupSupplyPackProductInfo, PopupProductInfo)
    FIELD(Handle<ui::PriceView>, AcceptButton)

    void Created() override;
    void Setup(const ShopProductInfo& info);
    void ShowExample() override;
};

}  // namespace kestrova::shop
