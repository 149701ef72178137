#include "shop/information/popup_shop_product_info.h"

#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "shop/buying.h"
#include "shop/information/popup_supply_pack_product_info.h"
#include "shop/information/product_information.h"
#include "shop/products/chest_product.h"
#include "shop/promotions/chest_advertisement.h"
#include "shop/screens/popup_shop.h"
#include "shop/shop.h"
#include "ui/popups/popup_manager.h"
#include "ui/rewards/card_effects.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

using ui::AudioKeys::UISfx, ui::CardEffects;
using Content = configuration::InAppPurchaseContentType;

REGISTER_COMPONENT(PopupShopProductInfo)

void PopupShopProductInfo::Created() {
    Popup::Created();
    Card->DisableInfoButton();
    Listen(Card->Tapped, [this](const std::shared_ptr<ShopProduct>& product) {
        BuyFrom(Card->Object(), product, [self = Handle<PopupShopProductInfo>(this)] {
            if (self) self->Hide();
        });
    });
    Listen(AcceptButton->Click, [this] {
        isAccepted_ = true;
        Hide();
    });
    Listen(RejectButton->Click, &PopupShopProductInfo::Hide);
}

void PopupShopProductInfo::Setup(const ShopProductInfo& info, ShowMode mode, std::function<void()> onAccept) {
    mode_ = mode;
    product_ = info.Product;
    onAccept_ = std::move(onAccept);
    isAccepted_ = false;
    SetCaption(info.Tagline);
    Summary->Text = info.Summary;
    Card->Show(product_);
    ShowBenefits(Rows, info);
    CanBeHiddenByFadePanel = mode == ShowMode::Info;
    RejectButton->Object().SetActive(mode == ShowMode::Advertisement);
    CloseButton->Object().SetActive(mode != ShowMode::ImportantInfo);
    const bool isInvitation = mode == ShowMode::Advertisement;
    AcceptText->Text = ui::Loc::GetTranslation(
        "PopupProductInfo", isInvitation ? "AdvertisementAcceptButton" : "InfoAcceptButton");
    // Beside a price that can be paid at once, a green OK would look like the way to buy.
    AcceptButton->Object().Get<Sprite>()->Image = isInvitation ? "button_green" : "button_grey";
}

static UISfx SoundOf(const ShopProduct& product) {
    const auto* const purchase = dynamic_cast<const InAppPurchaseProduct*>(&product);
    const bool isMultiplier = purchase && purchase->Purchase.ContentType == Content::GoldMultiplier;
    return isMultiplier ? UISfx::MultiplierInfoPopup : UISfx::ChestInfoPopup;
}

/// The light behind the card: for the dearer ones only.
static CardEffects EffectsOf(const ShopProduct& product) {
    const auto light = [](CardEffects::Size size, const char* color) {
        return CardEffects{.Glow = size, .Light = Color::Named(color)};
    };
    using enum CardEffects::Size;
    if (const auto* const chest = dynamic_cast<const ChestProduct*>(&product)) {
        const ChestQuality quality = chest->ChestQuality();
        if (quality != ChestQuality::Advanced && quality != ChestQuality::Elite) return {};
        return light(chest->ChestsCount() < 2 ? Ordinary : Epic, "#FFA733");
    }
    const auto* const purchase = dynamic_cast<const InAppPurchaseProduct*>(&product);
    if (!purchase) return {};
    switch (purchase->Purchase.ContentType) {
        case Content::StarterPack:
        case Content::OfficerPack:
        case Content::LegendaryPack: return light(Epic, "#BC6ACD");
        case Content::XmasPack: return light(Epic, "#FF6155");
        default: return {};
    }
}

void PopupShopProductInfo::Show() {
    Popup::Show();
    if (!product_) return;  // a developer looks at it alone
    AudioController::PlayUISfx(SoundOf(*product_));
    Lights->DestroyChildren();
    ui::ShowGlow(*Lights, EffectsOf(*product_), 0.9f);
}

void PopupShopProductInfo::Hide() {
    if (!IsActive()) return;
    if (product_) AudioController::StopUISfx(SoundOf(*product_));
    product_ = nullptr;
    const auto onAccept = std::exchange(onAccept_, {});
    Popup::Hide();
    if (isAccepted_ && onAccept) onAccept();
}

void PopupShopProductInfo::ShowExample() {
    if (!GameContext::Find<Shop>()) return Popup::Show();  // its template alone
    for (const auto& each : GameContext::Get<Shop>().GetShopProducts(ShopProductType::Chest))
        if (const auto info = GetProductInfo(each)) {
            Setup(*info, ShowMode::Advertisement);
            return Show();
        }
}

bool HasInformation(const ShopProduct& product) {
    const auto* const purchase = dynamic_cast<const InAppPurchaseProduct*>(&product);
    if (purchase) return purchase->IsPack() || purchase->Purchase.ContentType == Content::GoldMultiplier;
    const auto* const chest = dynamic_cast<const ChestProduct*>(&product);
    return chest && chest->ChestQuality() <= ChestQuality::Elite &&
           chest->ChestQuality() != ChestQuality::StarterPack;
}

void ShowInformation(const std::shared_ptr<ShopProduct>& product) {
    const auto info = GetProductInfo(product);
    if (!info) return;
    if (product == FindPack(Content::SupplyPack))
        return ui::ShowPopup<PopupSupplyPackProductInfo>([&](auto& popup) { popup.Setup(*info); });
    ui::ShowPopup<PopupShopProductInfo>(
        [&](auto& popup) { popup.Setup(*info, PopupShopProductInfo::ShowMode::Info); });
}

void ShowAdvertisement(const ShopProductInfo& info, std::function<void()> onAccept) {
    ui::ShowPopup<PopupShopProductInfo>([&](auto& popup) {
        popup.Setup(info, PopupShopProductInfo::ShowMode::Advertisement,
                    [product = info.Product, onAccept = std::move(onAccept)] {
                        ShowShop(*product);
                        if (onAccept) onAccept();
                    });
    });
}

void ShowImportantAdvertisementQueued(const ShopProductInfo& info) {
    const auto popup = ui::PopupManager::GetPopup<PopupShopProductInfo>();
    if (!popup) return;
    popup->Setup(info, PopupShopProductInfo::ShowMode::ImportantInfo,
                 [product = info.Product] { ShowShop(*product); });
    ui::PopupManager::QueuePopup(Constants::PopupsPriorities::ADVERTISMENT_POPUP, *popup);
}

}  // namespace kestrova::shop
