#include "shop/information/popup_shop_product_info.h"

#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "foundation/game/chest_qualities.h"
#include "shop/information/popup_supply_pack_product_info.h"
#include "shop/information/product_information.h"
#include "shop/promotions/chest_advertisement.h"
#include "shop/screens/popup_shop.h"
#include "shop/shop.h"
#include "ui/popups/popup_manager.h"
#include "ui/rewards/chest.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

using Content = configuration::InAppPurchaseContentType;

REGISTER_COMPONENT(PopupShopProductInfo)

void PopupShopProductInfo::Created() {
    PopupProductInfo::Created();
    Listen(AcceptButton->Click, [this] {
        isAccepted_ = true;
        Hide();
    });
    Listen(RejectButton->Click, &PopupShopProductInfo::Hide);
}

void PopupShopProductInfo::Setup(const ShopProductInfo& info, ShowMode mode, std::function<void()> onAccept) {
    ShowProduct(info);
    mode_ = mode;
    onAccept_ = std::move(onAccept);
    isAccepted_ = false;
    Summary->Text = info.Summary;
    CanBeHiddenByFadePanel = mode == ShowMode::Info;
    RejectButton->Object().SetActive(mode == ShowMode::Advertisement);
    CloseButton->Object().SetActive(mode != ShowMode::ImportantInfo);
    const bool isInvitation = mode == ShowMode::Advertisement;
    AcceptText->Text = ui::Loc::GetTranslation(
        "PopupProductInfo", isInvitation ? "AdvertisementAcceptButton" : "InfoAcceptButton");
    // An invitation to the shop is green. OK is grey, since a green button beside a price would look like the way to
    // buy.
    AcceptButton->Object().Get<Sprite>()->Image = isInvitation ? "button_green" : "button_grey";
}

void PopupShopProductInfo::Hide() {
    if (!IsActive()) return;
    const auto onAccept = std::exchange(onAccept_, {});
    PopupProductInfo::Hide();
    if (isAccepted_ && onAccept) onAccept();
}

void PopupShopProductInfo::ShowExample() {
    for (const auto& each : TheShop().GetShopProducts(ShopProductType::Chest))
        if (const auto info = GetProductInfo(each)) {
            Setup(*info, ShowMode::Advertisement);
            return Show();
        }
}

bool HasProductInfo(const ShopProduct& product) {
    if (const auto chest = product.Chest()) return !ui::Chest::Of(*chest).Contents.empty();
    const auto* const purchase = dynamic_cast<const InAppPurchaseProduct*>(&product);
    return purchase && purchase->Purchase.ContentType == Content::GoldMultiplier;
}

void ShowProductInfo(const std::shared_ptr<ShopProduct>& product) {
    const auto info = GetProductInfo(product);
    if (!info) return;
    if (product->Chest() == ChestQuality::SupplyPackAustria)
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
