#include "shop/promotions/popup_join_vip.h"

#include "engine/templates/register_component.h"
#include "model/player/player.h"
#include "shop/shop.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/offers.h"
#include "ui/show/shop.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

REGISTER_COMPONENT(PopupJoinVip)

void PopupJoinVip::Created() {
    Popup::Created();
    Listen(JoinButton->Click, &PopupJoinVip::JoinButton_Click);
}

void PopupJoinVip::Setup(bool isOffer, std::function<void()> onAccept) {
    const auto text = [](const char* key) { return ui::Loc::GetTranslation("PopupJoinVIP", key); };
    isPopupOpenForOffer_ = CanBeHiddenByFadePanel = isOffer;
    onAccept_ = std::move(onAccept);
    CloseButton->Object().SetActive(isOffer);
    SetCaption(text(isOffer ? "Title" : "CongratulationTitle"));
    CaptionMessage->Text = text(isOffer ? "TitleMessage" : "CongratulationTitleMessage");
    ButtonLabel->Text = text(isOffer ? "AcceptButtonText" : "CongratulationButtonText");
    if (isOffer) whileShown_ = model::ThePlayer().VipSubscriptionChanged.Connect([this] { Hide(); });
}

/// If the popup is an offer, the shop opens above it: the player returns to the offer when he closes the shop.
void PopupJoinVip::JoinButton_Click() {
    if (isPopupOpenForOffer_) return ui::ShowShop(ShopProductType::PowerUp);
    Hide();
    if (const auto onAccept = std::exchange(onAccept_, {})) onAccept();
}

void PopupJoinVip::ShowExample() {
    Setup(true, {});
    Show();
}

}  // namespace kestrova::shop

namespace kestrova::ui {

bool IsNeedOfferVip() { return shop::TheShop().VipOffers.IsNeedOfferVip(); }
void UpdateLastOfferDate() { shop::TheShop().VipOffers.UpdateLastOfferDate(); }

void ShowVipOffer() {
    ShowPopup<shop::PopupJoinVip>([](auto& popup) { popup.Setup(true, {}); });
}
void ShowVipCongratulation(std::function<void()> onAccept) {
    ShowPopup<shop::PopupJoinVip>([&](auto& popup) { popup.Setup(false, std::move(onAccept)); });
}

}  // namespace kestrova::ui
