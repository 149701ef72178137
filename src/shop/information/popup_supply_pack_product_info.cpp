#include "shop/information/popup_supply_pack_product_info.h"

#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "shop/buying.h"
#include "shop/information/product_information.h"
#include "shop/promotions/chest_advertisement.h"
#include "shop/shop.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::shop {

using ui::AudioKeys::UISfx;

REGISTER_COMPONENT(PopupSupplyPackProductInfo)

void PopupSupplyPackProductInfo::Created() {
    Popup::Created();
    Card->DisableInfoButton();
    Listen(Card->Tapped, &PopupSupplyPackProductInfo::BuyPack);
    Listen(AcceptButton->Object().Get<Button>()->Click, &PopupSupplyPackProductInfo::BuyPack);
}

void PopupSupplyPackProductInfo::Setup(const ShopProductInfo& info) {
    product_ = info.Product;
    SetCaption(info.Tagline);
    Card->Show(product_);
    AcceptButton->Show(product_->Price());
    ShowBenefits(Rows, info);
}

void PopupSupplyPackProductInfo::Show() {
    Popup::Show();
    AudioController::PlayUISfx(UISfx::ChestInfoPopup);
    Lights->DestroyChildren();
    ui::ShowGlow(*Lights, EffectsOf(*product_), 0.9f);
}

void PopupSupplyPackProductInfo::Hide() {
    if (!IsActive()) return;
    AudioController::StopUISfx(UISfx::ChestInfoPopup);
    Popup::Hide();
}

void PopupSupplyPackProductInfo::BuyPack() {
    BuyFrom(Card->Object(), product_, [self = Handle<PopupSupplyPackProductInfo>(this)] {
        if (self) self->Hide();
    });
}

void PopupSupplyPackProductInfo::ShowExample() {
    if (const auto pack = FindPack(configuration::InAppPurchaseContentType::SupplyPack)) {
        Setup(*GetProductInfo(pack));
        Show();
    }
}

}  // namespace kestrova::shop
