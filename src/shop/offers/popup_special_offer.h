#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/controls.h"
#include "engine/ui/scroll_view.h"
#include "scene/soldiers/soldier_showcase.h"
#include "shop/offers/special_offer_contents.h"
#include "ui/controls/price_view.h"
#include "ui/controls/timer_view.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

/// A small picture of one part of a special offer.
class SpecialOfferContentPreview : public Component {
    COMPONENT(SpecialOfferContentPreview, Component)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Name)
    FIELD(Handle<SceneObject>, NewMark)
};

/// One part of a special offer with its description.
class SpecialOfferContentDescription : public Component {
    COMPONENT(SpecialOfferContentDescription, Component)
    FIELD(Handle<Sprite>, IconGround)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Description)
};

/// A special offer, mostly a soldier with his equipment, for a limited time. The first page advertises it, the second
/// page describes its contents. Both show the price and the remaining time.
class PopupSpecialOffer : public ui::Popup {
    COMPONENT(PopupSpecialOffer, Popup)
    FIELD(Handle<scene::SoldierShowcase>, Soldier)
    FIELD(Handle<Sprite>, Goods)  // shown if the offer contains no soldier
    FIELD(Handle<SceneObject>, FacePage)
    FIELD(Handle<Label>, ShortDescription)
    FIELD(Handle<SceneObject>, Previews)
    FIELD(Handle<Button>, InfoButton)
    FIELD(Handle<SceneObject>, InfoPage)
    FIELD(Handle<Label>, LongDescription)
    FIELD(Handle<SceneObject>, Contents)
    FIELD(Handle<Button>, ReturnButton)
    FIELD(Handle<ui::TimerView>, Timer)
    FIELD(Handle<SceneObject>, Ribbon)
    FIELD(Handle<Label>, Discount)
    FIELD(Handle<Label>, OldPrice)
    FIELD(Handle<ui::PriceView>, BuyButton)
    FIELD(Template, Preview, "offer_preview")
    FIELD(Template, Content, "offer_content_row")

    void Created() override;
    void Show() override;
    void Hide() override;

private:
    void ShowOffer();
    void ShowFooter();
    void ShowPage(bool isInfo);
    void Products_Updated();

    std::shared_ptr<OfferProduct> product_;
};

}  // namespace kestrova::shop
