#pragma once

#include "foundation/game/ad_placement.h"
#include "ui/controls/price_view.h"
#include "ui/controls/video_ads_button.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

/// Offers the cash, stars or experience that the player lacks, for gold or for a video.
class PopupBuyResource : public ui::Popup {
    COMPONENT(PopupBuyResource, Popup)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Sprite>, ResourceIcon)
    FIELD(Handle<Label>, ResourceAmount)
    FIELD(Handle<ui::PriceView>, YesButton)
    FIELD(Handle<ui::VideoAdsButton>, VideoButton)

    void Created() override;
    /// `onCovered` is called when the player has the missing amount.
    void Setup(ResourceType resource, int amount, std::function<void()> onCovered);
    void ShowExample() override;

private:
    Price GoldPrice() const;
    AdPlacement Placement() const { return AdPlacement(int(resource_) + int(AdPlacement::ExtraGoldPopup)); }
    void ShowAmount(int amount);
    int MissingAmount() const;
    void GoOnIfCovered();
    void ShowVideoOffer();
    void BuyForGold();
    void WatchVideo();

    ResourceType resource_{};
    int amount_ = 0;
    int wanted_ = 0;       // the balance that the player needs
    int videoAmount_ = 0;  // the amount for one video
    std::function<void()> onCovered_;
};

/// Offers the missing cash for a room improvement, whose name is shown in the message.
void ShowCannotCoverPriceForRoomImprovementDialog(const std::string& improvement, const Price& price,
                                                  std::function<void()> onCovered);

}  // namespace kestrova::shop
