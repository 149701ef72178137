#include "shop/screens/product_card.h"

#include "engine/templates/register_component.h"
#include "foundation/text_utils.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

REGISTER_COMPONENT(ProductCard)

void ProductCard::Created() {
    Listen(BuyButton->Object().Get<Button>()->Click, [this] {
        const auto product = product_;  // what follows may bring other products
        if (product) Tapped.Raise(product);
    });
}

void ProductCard::Show(std::shared_ptr<ShopProduct> product) {
    product_ = std::move(product);
    Refresh();
}

void ProductCard::Refresh() {
    if (!product_) return;
    const ProductLook look = product_->Look();
    Name->Text = product_->Name();
    Picture->Image = look.Picture;
    Glow->Color = look.Glow;
    Value->Text = look.Value;
    ValueIcon->Object().SetActive(!look.ValueIcon.empty());
    if (!look.ValueIcon.empty()) ValueIcon->Image = look.ValueIcon;
    Description->Text = look.Description;
    NewDot->SetActive(product_->IsNewArrival());
    ShowLabels(look);
    ShowPrice(look);
}

void ProductCard::ShowPrice(const ProductLook& look) {
    const Price price = product_->Price();
    const bool isForSale = look.Obstacle.empty();
    Obstacle->Text = look.Obstacle;
    BuyButton->Show(price);
    BuyButton->Amount->Object().SetActive(isForSale);
    if (!isForSale) BuyButton->Icon->Object().SetActive(false);
    BuyButton->Object().Get<Sprite>()->Image = !isForSale                              ? "button_steel"
                                               : price.Type == PriceType::RealCurrency ? "button_amber"
                                                                                       : "button_green";
}

void ProductCard::ShowLabels(const ProductLook& look) {
    const bool isDiscounted = look.Discount > 0 && !product_->Price().IsZero();
    Ribbon->SetActive(isDiscounted);
    if (isDiscounted) Discount->Text = "-" + InGroupsOfThree(look.Discount * 100) + "%";
    const bool isPraised = !look.Labels.empty();
    Tag->SetActive(isPraised);
    Rays->SetActive(isPraised);
    Frame->Image = isPraised ? "card_gold" : "card";
    if (isPraised)
        TagText->Text = ui::Loc::GetTranslation("PopupShop", "Label" + EnumName(look.Labels.front()));
}

}  // namespace kestrova::shop
