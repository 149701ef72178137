#pragma once

#include "engine/ui/controls.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

/// Shows the advantages of VIP: as an offer, or as a congratulation when the player has won a subscription.
class PopupJoinVip : public ui::Popup {
    COMPONENT(PopupJoinVip, Popup)
    FIELD(Handle<Button>, JoinButton)
    FIELD(Handle<Label>, ButtonLabel)
    FIELD(Handle<Label>, CaptionMessage)

    void Created() override;
    void Setup(bool isOffer, std::function<void()> onAccept);
    void ShowExample() override;
    bool IsMandatory() const override { return !isPopupOpenForOffer_; }

private:
    void JoinButton_Click();

    bool isPopupOpenForOffer_ = true;
    std::function<void()> onAccept_;
};

}  // namespace kestrova::shop
