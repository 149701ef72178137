#pragma once

#include "engine/templates/templates.h"
#include "model/player/applicable_reward.h"
#include "shop/products/shop_product.h"
#include "ui/controls/price_view.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

/// All rewards of an opened chest. The player receives them when the popup closes. He can also buy another chest of
/// this kind.
class PopupChestReward : public ui::Popup {
    COMPONENT(PopupChestReward, Popup)
    FIELD(Handle<SceneObject>, Cards)
    FIELD(Handle<SceneObject>, Lights)  // the parent of the light effects behind the cards
    FIELD(Handle<Button>, CollectButton)
    FIELD(Handle<ui::PriceView>, BuyButton)
    FIELD(Handle<Sprite>, OfferPicture)  // the chest that BuyButton buys
    FIELD(Handle<Button>, InfoButton)    // shows the contents of the next chest and their chances
    FIELD(Template, Card, "chest_reward_card")

    void Created() override;
    /// `onClosed` gets true if the player has closed the popup with CollectButton.
    void Setup(ChestQuality quality, model::ApplicableRewards rewards, std::function<void(bool)> onClosed);
    void Show() override;
    void Hide() override;
    void ShowExample() override;

private:
    Routine ShowCards();
    Routine Collect();
    void SetupProduct();
    void BuyAnother();
    void ApplyRewards();
    void ShowCollecting(std::size_t card) const;

    model::ApplicableRewards rewards_;
    ChestQuality quality_{};
    std::shared_ptr<ShopProduct> product_;  // another chest of this kind; null if it isn't sold
    std::function<void(bool)> onClosed_;
    bool isCollected_ = false;   // whether the player has tapped CollectButton
    std::size_t collected_ = 0;  // number of cards whose rewards have started to fly to the counters
    Connection products_;
    RoutineHandle dealing_;
};

}  // namespace kestrova::shop
