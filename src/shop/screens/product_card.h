#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/controls.h"
#include "scene/soldiers/soldier_showcase.h"
#include "shop/products/shop_product.h"
#include "ui/controls/price_view.h"
#include "ui/controls/timer_view.h"

namespace kestrova::shop {

/// One of several goods on a product's card. For soldiers and skills, a tap opens a description.
class ProductGoodView : public Component {
    COMPONENT(ProductGoodView, Component)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Text)
    FIELD(Handle<Button>, InfoButton)

    void Created() override;
    void Show(const ProductGood& good);

private:
    std::function<void()> showInfo_;
};

/// A product's card, with a button that buys it. An info button shows more, if there is more to say: on the card's back
/// or in a popup.
class ProductCard : public Component {
    COMPONENT(ProductCard, Component)
    FIELD(Handle<SceneObject>, FrontSide)
    FIELD(Handle<Sprite>, Frame)
    FIELD(Handle<Label>, Name)
    FIELD(Handle<Sprite>, Picture)
    /// Shown instead of Picture if the product contains a soldier.
    OPTIONAL(Handle<scene::SoldierShowcase>, Soldier)
    FIELD(Handle<Sprite>, Well)
    FIELD(Handle<Sprite>, Badge)
    FIELD(Handle<SceneObject>, Rays)
    FIELD(Handle<SceneObject>, Gain)
    FIELD(Handle<Label>, Value)
    FIELD(Handle<Sprite>, ValueIcon)
    FIELD(Handle<Label>, Amount)
    FIELD(Handle<Label>, Description)
    FIELD(Handle<SceneObject>, Goods)
    FIELD(Handle<SceneObject>, Countdown)
    FIELD(Handle<ui::TimerView>, Timer)
    FIELD(Handle<SceneObject>, Ribbon)
    FIELD(Handle<Label>, Discount)
    FIELD(Handle<Label>, OldPrice)
    FIELD(Handle<SceneObject>, Tag)
    FIELD(Handle<Label>, TagText)
    FIELD(Handle<SceneObject>, NewDot)
    FIELD(Handle<ui::PriceView>, BuyButton)
    FIELD(Handle<Label>, Obstacle)
    FIELD(Handle<Button>, InfoButton)
    FIELD(Handle<SceneObject>, BackSide)
    FIELD(Handle<Label>, BackName)
    FIELD(Handle<Label>, BackText)
    FIELD(Template, Good, "product_good")
    /// Whether the description is also shown if the product contains several goods.
    FIELD(bool, DescribesGoods, false)

    Event<const std::shared_ptr<ShopProduct>&> Tapped;
    Event<ProductCard&> InfoButtonClick;

    void Created() override;
    void Disabled() override;
    /// `isForSale` false: instead of the price, the card says that the product was bought or is no longer sold.
    void Show(std::shared_ptr<ShopProduct> product, bool isForSale = true);
    void Refresh();
    /// Highlights the card in gold, as a recommendation of what to buy next.
    void MarkAsNextStep(bool isNext);
    /// For popups that describe the product themselves, so that the button isn't needed.
    void DisableInfoButton();
    void FadeIn(float delay);
    void Turn();
    void HideInfo();
    const std::shared_ptr<ShopProduct>& Product() const { return product_; }

private:
    void ShowSoldier();
    void UpdateNewArrivalIndicator();
    void ShowPrice(const ProductLook& look);
    void ShowLabels(const ProductLook& look);
    void ShowHighlight(const ProductLook& look);
    void ShowGoods(const ProductLook& look);
    void TurnToFront();  // turns the card without an animation
    Routine TurnSides();

    std::shared_ptr<ShopProduct> product_;
    Ref<ShopNewArrivalIdentity> markedArrival_;
    Price shownPrice_;
    bool isForSale_ = true;
    bool isNextStep_ = false;
    bool isFrontSide_ = true;
    bool hasInfoButton_ = true;
    RoutineHandle turning_;
};

}  // namespace kestrova::shop
