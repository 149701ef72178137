#include "shop/information/popup_supply_pack_product_info.h"

#include "engine/templates/register_component.h"
#include "shop/promotions/chest_advertisement.h"

namespace kestrova::shop {

REGISTER_COMPONENT(PopupSupplyPackProductInfo)

void PopupSupplyPackProductInfo::Created() {
    PopupProductInfo::Created();
    for (SceneObject* const each : {&AcceptButton->Object(), &Card->Object()})
        Listen(each->Get<Button>()->Click, &PopupSupplyPackProductInfo::Buy);
}

void PopupSupplyPackProductInfo::Setup(const ShopProductInfo& info) {
    ShowProduct(info);
    AcceptButton->Show(info.Product->Price());
}

void PopupSupplyPackProductInfo::ShowExample() {
    if (const auto pack = FindPack(configuration::InAppPurchaseContentType::SupplyPack)) {
        Setup(*GetProductInfo(pack));
        Show();
    }
}

}  // namespace kestrova::shop
