#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "foundation/game/offer_type.h"

namespace kestrova::shop {

/// Opens popups by themselves in the base, one after the other: delivered purchases, a won VIP subscription, offers,
/// chests, the inbox. They wait until the player is idle. Then they open either right after he has entered the base or
/// after 15 seconds without a touch, so that none opens under his finger. Only delivered purchases and won
/// subscriptions don't wait for the 15 seconds.
class PromotionsPresenter : public Component {
    COMPONENT(PromotionsPresenter, Component)
    /// Darkens the base between two offers. Otherwise it would flash up.
    FIELD(Handle<SceneObject>, Darkness)

    void FirstFrame() override;
    void Frame() override;

private:
    bool IsUntouchedFor(double seconds) const;  // since the last touch of the screen or the back key
    Routine PresentInTurn();
    bool CanOpenPopup() const;
    bool PresentNext();
    bool PresentOffers();
    static std::vector<OfferType> ChooseOffers(bool isVisitOver);

    /// The player has just entered the base: he hasn't tapped anything, and no popup was presented yet.
    bool isArriving_ = true;
    double touchedAt_ = 0;
    std::vector<OfferType> dueOffers_;
    bool hasPresentedWares_ = false;  // offers are presented once for each visit to the base
};

/// Shows a hint with the end of the VIP subscription each time the subscription changes.
class BattleVipSubscriptionListener : public Component {
    COMPONENT(BattleVipSubscriptionListener, Component)

    void Enabled() override;
};

}  // namespace kestrova::shop
