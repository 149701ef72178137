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
    /// Keeps the base dark between two offers. Otherwise it would be visible for a moment.
    FIELD(Handle<SceneObject>, Darkness)

    void FirstFrame() override;
    void Frame() override;

private:
    /// `seconds` since the player last touched the screen or the back key.
    bool IsUntouchedFor(double seconds) const;
    Routine PresentInTurn();
    bool CanOpenPopup() const;
    bool PresentNext();
    bool PresentOffers();
    static std::vector<OfferType> ChooseOffers(bool isVisitOver);

    /// Whether the player has just entered the base: he hasn't tapped anything, and no popup was presented yet. Always
    /// false after a defeat or a cutscene.
    bool isArriving_ = true;
    double touchedAt_ = 0;
    std::vector<OfferType> dueOffers_;
    /// Whether offers were presented in this visit to the base; that happens only once.
    bool hasPresentedWares_ = false;
};

/// Shows a hint with the end of the VIP subscription when the subscription was changed, if the change asks for it.
class BattleVipSubscriptionListener : public Component {
    COMPONENT(BattleVipSubscriptionListener, Component)

    void Enabled() override;
};

}  // namespace kestrova::shop
