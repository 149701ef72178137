#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/controls.h"
#include "scene/soldiers/soldier_showcase.h"
#include "shop/products/shop_product.h"
#include "ui/controls/price_view.h"
#include "ui/controls/timer_view.h"

namespace kestrova::shop {

/// One of several things on a card. A tap on a soldier or a skill tells more.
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

/// A product as the player sees it, with a button that buys it. Where that does not say everything, another button tells
/// the rest: on the card's back, or in a popup.
class ProductCard : public Component {
    COMPONENT(ProductCard, Component)
    FIELD(Handle<SceneObject>, FrontSide)
    FIELD(Handle<Sprite>, Frame)
    FIELD(Handle<Label>, Name)
    FIELD(Handle<Sprite>, Picture)
    OPTIONAL(Handle<scene::SoldierShowcase>, Soldier)  // in the picture's place, if one comes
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
    FIELD(bool, DescribesGoods, false)  // there is room for a line beside several goods

    Event<const std::shared_ptr<ShopProduct>&> Tapped;
    Event<ProductCard&> InfoTapped;

    void Created() override;
    void Disabled() override { TurnToFront(); }
    /// What is sold no longer only says whether the player has it now.
    void Show(std::shared_ptr<ShopProduct> product, bool isForSale = true);
    void Refresh();
    void MarkAsNextStep(bool isNext);  // what the player should buy next is golden, as what everybody buys
    void DisableInfoButton();          // whoever shows the card tells everything himself
    void ComeIn(float delay);
    void Turn();
    void HideInfo();
    const std::shared_ptr<ShopProduct>& Product() const { return product_; }

private:
    void ShowSoldier();
    void ShowPrice(const ProductLook& look);
    void ShowLabels(const ProductLook& look);
    void ShowWorth(const ProductLook& look);
    void ShowGoods(const ProductLook& look);
    void TurnToFront();  // at once
    Routine TurnSides();

    std::shared_ptr<ShopProduct> product_;
    Price shownPrice_;
    bool isForSale_ = true;
    bool isNextStep_ = false;
    bool isFront_ = true;
    bool hasInfoButton_ = true;
    RoutineHandle turning_;
};

}  // namespace kestrova::shop
