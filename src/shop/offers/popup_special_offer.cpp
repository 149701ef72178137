#include "shop/offers/popup_special_offer.h"

#include "engine/templates/register_component.h"
#include "foundation/text_utils.h"
#include "shop/buying.h"
#include "shop/shop.h"
#include "ui/lists/scrolling.h"

namespace kestrova::shop {

REGISTER_COMPONENT(SpecialOfferContentPreview)
REGISTER_COMPONENT(SpecialOfferContentDescription)
REGISTER_COMPONENT(PopupSpecialOffer)

static std::shared_ptr<OfferProduct> FindOffer() {
    const ShopProducts offers = TheShop().GetOfferShopProducts(OfferType::Special);
    return offers.empty() ? nullptr : std::dynamic_pointer_cast<OfferProduct>(offers.front());
}

void PopupSpecialOffer::Created() {
    Popup::Created();
    Listen(InfoButton->Click, [this] { ShowPage(true); });
    Listen(ReturnButton->Click, [this] { ShowPage(false); });
    Listen(Timer->CountdownFinished, &PopupSpecialOffer::Hide);
    Listen(BuyButton->Object().Get<Button>()->Click, [this] {
        if (product_) BuyFrom(Soldier->Object(), product_);
    });
}

void PopupSpecialOffer::Show() {
    Popup::Show();
    product_ = FindOffer();
    if (!product_) return Hide();  // the offer has ended while the popup was queued
    whileShown_ = TheShop().ProductsListUpdated.Connect([this] { Products_Updated(); });
    ShowOffer();
}

void PopupSpecialOffer::Hide() {
    product_ = nullptr;
    Soldier->Hide();
    Popup::Hide();
}

/// The shop often recreates its products. Closes the popup only if the offer itself was bought or has ended.
void PopupSpecialOffer::Products_Updated() {
    const auto offer = FindOffer();
    if (!offer || offer->Id != product_->Id) return Hide();
    product_ = offer;
    ShowFooter();
}

void PopupSpecialOffer::ShowOffer() {
    const SpecialOfferLook look = LookOf(*product_);
    SetCaption(look.Caption);
    ShortDescription->Text = look.ShortDescription;
    LongDescription->Text = look.Description;
    Goods->Object().SetActive(!look.Soldier);
    if (look.Soldier) Soldier->Show(*look.Soldier);
    else Goods->Image = product_->Look().Picture;
    FillRows<SpecialOfferContentPreview>(
        *Previews, Preview, ChoosePreviews(look),
        [](SpecialOfferContentPreview& preview, const SpecialOfferContent& content) {
            preview.Icon->Image = content.Icon;
            preview.Name->Text = content.Name;
            preview.NewMark->SetActive(content.IsNew);
        });
    FillRows<SpecialOfferContentDescription>(
        *Contents, Content, look.Contents,
        [](SpecialOfferContentDescription& row, const SpecialOfferContent& content) {
            row.IconGround->Object().SetActive(!content.Ground.empty());
            if (!content.Ground.empty()) row.IconGround->Image = content.Ground;
            row.Icon->Image = content.Icon;
            row.Description->Text = content.Text;
        });
    ShowFooter();
    ShowPage(false);
}

void PopupSpecialOffer::ShowFooter() {
    const ProductLook look = product_->Look();
    BuyButton->Show(product_->Price());
    OldPrice->Text = GetPriceWithoutDiscount(product_->Price(), look.Discount);
    OldPrice->Object().SetActive(!OldPrice->Text.empty());
    Ribbon->SetActive(look.Discount > 0);
    Discount->Text = "-" + InGroupsOfThree(look.Discount * 100) + "%";
    Timer->Show(look.Timer, ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
}

void PopupSpecialOffer::ShowPage(bool isInfo) {
    FacePage->SetActive(!isInfo);
    InfoPage->SetActive(isInfo);
    ui::ResetLists(*View);
}

}  // namespace kestrova::shop
