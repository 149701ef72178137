#include "shop/information/popup_product_info.h"

#include "engine/templates/register_component.h"
#include "shop/buying.h"
#include "shop/shop.h"
#include "ui/rewards/card_effects.h"
#include "ui/rewards/chest.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::shop {

using ui::AudioKeys::UISfx, ui::CardEffects;

REGISTER_COMPONENT(PopupProductInfo)

void PopupProductInfo::Created() {
    Popup::Created();
    Card->DisableInfoButton();
    Listen(Card->Tapped, &PopupProductInfo::Buy);
    CallEvery(1, [this] {  // price and countdown change with time
        if (IsActive()) Card->Refresh();
    });
}

void PopupProductInfo::ShowProduct(const ShopProductInfo& info) {
    product_ = info.Product;
    SetCaption(info.Tagline);
    Card->Show(product_);
    ShowBenefits(Rows, info);
}

static UISfx SoundOf(const ShopProduct& product) {
    return product.Chest() ? UISfx::ChestInfoPopup : UISfx::MultiplierInfoPopup;
}

/// The light behind the card. Only valuable chests have one.
static CardEffects EffectsOf(const ShopProduct& product) {
    const ui::Chest* const chest = product.Chest() ? &ui::Chest::Of(*product.Chest()) : nullptr;
    if (!chest || !chest->Light) return {};
    const bool isGreat = chest->Pack || product.ChestsCount() > 1;
    return {.Glow = isGreat ? CardEffects::Size::Epic : CardEffects::Size::Ordinary, .Light = *chest->Light};
}

void PopupProductInfo::Show() {
    Popup::Show();
    whileShown_ = TheShop().ProductsListUpdated.Connect([this] { Products_Updated(); });
    AudioController::PlayUISfx(SoundOf(*product_));
    Lights->DestroyChildren();
    ui::ShowGlow(*Lights, EffectsOf(*product_), 0.9f);
}

/// Shows the product's new state, e.g. the price of a chest that was free before. Closes the popup if the product is no
/// longer sold.
void PopupProductInfo::Products_Updated() {
    const ShopProducts sold = TheShop().GetShopProducts(product_->Type);
    const auto same = std::ranges::find(sold, product_->Id, &ShopProduct::Id);
    if (same == sold.end()) return Hide();
    product_ = *same;
    Card->Show(product_);
}

void PopupProductInfo::Hide() {
    if (!IsActive()) return;
    AudioController::StopUISfx(SoundOf(*product_));
    Popup::Hide();
}

void PopupProductInfo::Buy() {
    BuyFrom(Card->Object(), product_, [self = Handle<PopupProductInfo>(this)] {
        if (self) self->Hide();
    });
}

}  // namespace kestrova::shop
