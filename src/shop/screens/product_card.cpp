#include "shop/screens/product_card.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "foundation/text_utils.h"
#include "shop/information/product_information.h"
#include "shop/products/offer_product.h"
#include "shop/products/viewed_products.h"
#include "ui/show/payment.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

REGISTER_COMPONENT(ProductGoodView)
REGISTER_COMPONENT(ProductCard)

void ProductGoodView::Created() {
    Listen(InfoButton->Click, [this] {
        const auto showInfo = showInfo_;  // a copy: the call may lead to Show, which replaces showInfo_
        showInfo();
    });
}

void ProductGoodView::Show(const ProductGood& good) {
    Icon->Image = good.Icon;
    Text->Text = good.Text;
    showInfo_ = good.ShowInfo;
    InfoButton->Object().SetActive(bool(showInfo_));
}

void ProductCard::Created() {
    Listen(BuyButton->Object().Get<Button>()->Click, [this] {
        const auto product = product_;  // a copy: the calls below may replace product_
        if (!product || !isForSale_) return;
        if (product->Price() != shownPrice_) return Refresh();  // show the new price first
        Tapped.Raise(product);
    });
    Listen(InfoButton->Click, [this] {
        const auto product = product_;
        if (!product) return;
        InfoButtonClick.Raise(*this);
        if (product->Look().Back.empty()) ShowProductInfo(product);
        else Turn();
    });
    Listen(BackSide->Get<Button>()->Click, &ProductCard::HideInfo);
}

void ProductCard::Disabled() {
    TurnToFront();
    markedArrival_ = {};
}

void ProductCard::Show(std::shared_ptr<ShopProduct> product, bool isForSale) {
    if (product_ != product) TurnToFront();
    const bool isKnown = product_ && product_->Id == product->Id;  // products are often recreated
    product_ = std::move(product);
    if (Soldier && !isKnown) ShowSoldier();
    isForSale_ = isForSale;
    Refresh();
    const auto timer = isForSale_ ? product_->Look().Timer : nullptr;
    Countdown->SetActive(timer != nullptr);
    if (timer) Timer->Show(timer, ui::TimeSpanStringFormat::ShortCoupleTimeComponent);
}

void ProductCard::Refresh() {
    if (!product_) return;
    ProductLook look = product_->Look();
    if (!isForSale_)
        look.Obstacle =
            ui::Loc::GetTranslation("PopupShop", product_->IsAcquired() ? "Acquired" : "NotForSale");
    Name->Text = BackName->Text = product_->Name();
    Picture->Image = look.Picture;
    Well->Color = look.Ground;
    Badge->Object().SetActive(!look.Badge.empty());
    if (!look.Badge.empty()) Badge->Image = look.Badge;
    Value->Text = look.Value;
    ValueIcon->Object().SetActive(!look.ValueIcon.empty());
    if (!look.ValueIcon.empty()) ValueIcon->Image = look.ValueIcon;
    Amount->Text = look.Amount;
    Description->Text = look.Goods.empty() || DescribesGoods ? look.Description : "";
    BackText->Text = look.Back;
    UpdateNewArrivalIndicator();
    InfoButton->Object().SetActive(hasInfoButton_ && isForSale_ &&
                                   (!look.Back.empty() || HasProductInfo(*product_)));
    ShowGoods(look);
    ShowLabels(look);
    ShowHighlight(look);
    ShowPrice(look);
}

/// A new arrival keeps its mark until the card shows another one or is hidden, although the shop soon counts it as seen.
void ProductCard::UpdateNewArrivalIndicator() {
    const auto arrival = isForSale_ ? product_->NewArrivalIdentity() : nullptr;
    if (ToJson(arrival) != ToJson(markedArrival_))
        markedArrival_ = product_->IsNewArrival() ? arrival : nullptr;
    NewDot->SetActive(bool(markedArrival_));
}

void ProductCard::ShowSoldier() {
    const auto* const offer = dynamic_cast<const OfferProduct*>(product_.get());
    const bool hasOwnPicture = offer && offer->HasPictureFromServer();
    const auto soldier = hasOwnPicture ? std::nullopt : SoldierIn(product_->Gain());
    Soldier->Object().SetActive(soldier.has_value());
    Picture->Object().SetActive(!soldier);
    if (soldier) Soldier->Show(*soldier);
}

void ProductCard::ShowGoods(const ProductLook& look) {
    const bool areSeveral = !look.Goods.empty();
    Goods->SetActive(areSeveral);
    Gain->SetActive(!areSeveral);
    if (!areSeveral) return;
    FillRows<ProductGoodView>(*Goods, Good, look.Goods,
                              [](ProductGoodView& row, const ProductGood& good) { row.Show(good); });
}

void ProductCard::ShowPrice(const ProductLook& look) {
    const Price price = shownPrice_ = product_->Price();
    const bool canBeHad = look.Obstacle.empty();
    Obstacle->Text = look.Obstacle;
    BuyButton->Show(price);
    BuyButton->Amount->Object().SetActive(canBeHad);
    if (!canBeHad) BuyButton->Icon->Object().SetActive(false);
    BuyButton->Object().Get<Button>()->IsInteractable = isForSale_;
    Sprite& ground = *BuyButton->Object().Get<Sprite>();
    ground.IsGrey = !canBeHad || !ui::CanPay(price);
    ground.Image = price.Type == PriceType::RealCurrency ? "button_amber" : "button_green";
}

void ProductCard::ShowLabels(const ProductLook& look) {
    const Price price = product_->Price();
    const bool isDiscounted = look.Discount > 0 && !price.IsZero();
    Ribbon->SetActive(isDiscounted);
    if (isDiscounted) Discount->Text = "-" + InGroupsOfThree(look.Discount * 100) + "%";
    OldPrice->Text =
        price.Type == PriceType::RealCurrency ? GetPriceWithoutDiscount(price, look.Discount) : "";
    OldPrice->Object().SetActive(!OldPrice->Text.empty());
    Tag->SetActive(!look.Labels.empty());
    std::vector<std::string> labels;
    for (const configuration::ShopLabels each : look.Labels)
        labels.push_back(ui::Loc::GetTranslation("PopupShop", "Label" + EnumName(each)));
    TagText->Text = Join(labels, " · ");
}

/// Popular products and the recommended one get a golden frame. New or discounted products don't, since there are many
/// of them.
void ProductCard::ShowHighlight(const ProductLook& look) {
    const bool isFavourite = std::ranges::any_of(look.Labels, [](configuration::ShopLabels each) {
        return each == configuration::ShopLabels::Hot || each == configuration::ShopLabels::Popular;
    });
    Tag->Get<Sprite>()->Color = Color::Named(isFavourite ? "amber" : "steel-light");
    const bool isGolden = isForSale_ && (isFavourite || isNextStep_);
    // The showcase has rays of its own behind the soldier.
    const bool hasOwnRays = Soldier && Soldier->Object().IsActiveSelf();
    Rays->SetActive(isGolden && !hasOwnRays);
    Frame->Image = isGolden ? "card_gold" : "card";
}

void ProductCard::MarkAsNextStep(bool isNext) {
    isNextStep_ = isNext;
    ShowHighlight(product_->Look());
}

void ProductCard::DisableInfoButton() {
    hasInfoButton_ = false;
    InfoButton->Object().SetActive(false);
}

void ProductCard::FadeIn(float delay) {
    TurnToFront();
    Widget& all = *Object().Get<Widget>();
    all.Alpha = 0.1f;  // not 0, since invisible widgets take no taps
    FadeTo(all, 1, {.Time = 0.12f, .Delay = delay});
    FrontSide->SetLocalScale(glm::vec3(0.85f));
    Tweens::Resize(*FrontSide, glm::vec3(1), {.Time = 0.22f, .Delay = delay, .Ease = Ease::OutCubic});
}

void ProductCard::Turn() {
    isFrontSide_ = !isFrontSide_;
    turning_.Stop();
    turning_ = StartRoutine(TurnSides());
}

void ProductCard::HideInfo() {
    if (!isFrontSide_) Turn();
}

void ProductCard::TurnToFront() {
    turning_.Stop();
    isFrontSide_ = true;
    for (SceneObject* side : {FrontSide.Get(), BackSide.Get()}) {
        if (!side) continue;  // the card is being destroyed
        Tweens::Stop(*side);
        side->SetLocalScale(glm::vec3(1));
        side->SetActive(side == FrontSide.Get());
    }
}

/// Turns the card over: the visible side shrinks to a line, then the other side grows from it.
Routine ProductCard::TurnSides() {
    constexpr float half = 0.15f;
    const Handle<SceneObject> seen = FrontSide->IsActiveSelf() ? FrontSide : BackSide;
    const Handle<SceneObject> next = isFrontSide_ ? FrontSide : BackSide;
    Tweens::Resize(*seen, {0, 1, 1}, {.Name = "Turn", .Time = half});
    co_await Seconds(half);
    seen->SetActive(false);
    next->SetActive(true);
    next->SetLocalScale({0, 1, 1});
    Tweens::Resize(*next, {1, 1, 1}, {.Name = "Turn", .Time = half});
}

}  // namespace kestrova::shop
