#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/controls.h"
#include "records/shop_data.h"
#include "ui/controls/timer_view.h"

namespace kestrova::shop {

/// The banner of an offer in the base, with the remaining time. A tap opens the offer's popup.
class OfferBannerView : public Component {
    COMPONENT(OfferBannerView, Component)
    FIELD(Handle<SceneObject>, Glow)
    FIELD(Handle<Sprite>, Picture)
    FIELD(Handle<ui::TimerView>, Timer)

    Event<> TimerCountdownFinished;

    void Created() override;
    void Show(const model::OfferData& offer);

private:
    OfferType type_{};
};

/// The banners in the base: the first offer of each type, if the store is available, and the supply pack if there is no
/// offer of the type Content.
class OffersBannerController : public Component {
    COMPONENT(OffersBannerController, Component)
    FIELD(Handle<SceneObject>, Banners)
    FIELD(Handle<Button>, SupplyPackButton)
    FIELD(Template, Banner, "offer_banner")

    void Created() override;
    void Enabled() override;

private:
    void ShowBanners();
    void ShowSupplyPack() const;
};

}  // namespace kestrova::shop
