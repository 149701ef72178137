#pragma once

#include "engine/templates/templates.h"
#include "model/player/applicable_reward.h"
#include "shop/products/shop_product.h"
#include "ui/controls/price_view.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

/// Everything that was in a chest. It is the player's when he closes this; he may buy another chest of the kind.
class PopupChestReward : public ui::Popup {
    COMPONENT(PopupChestReward, Popup)
    FIELD(Handle<SceneObject>, Cards)
    FIELD(Handle<SceneObject>, Lights)  // behind them
    FIELD(Handle<Button>, CollectButton)
    FIELD(Handle<ui::PriceView>, BuyButton)
    FIELD(Handle<Sprite>, OfferPicture)  // of what it buys
    FIELD(Template, Card, "chest_reward_card")

    void Created() override;
    /// `onClosed` hears whether the player has collected, or gone on in another way.
    void Setup(ChestQuality quality, model::ApplicableRewards rewards, std::function<void(bool)> onClosed);
    void Show() override;
    void Hide() override;
    void ShowExample() override;

private:
    Routine ShowCards();
    Routine Collect();
    void ShowOffer();
    void BuyAnother();
    void Store();
    void ShowCollecting(std::size_t card) const;

    model::ApplicableRewards rewards_;
    ChestQuality quality_{};
    std::shared_ptr<ShopProduct> product_;  // another one of the kind
    std::function<void(bool)> onClosed_;
    bool isCollected_ = false;   // by its button
    std::size_t collected_ = 0;  // cards that are on their way
    Connection login_;
    RoutineHandle dealing_;
};

}  // namespace kestrova::shop
