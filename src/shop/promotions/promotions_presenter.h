#pragma once

#include "engine/core.h"
#include "foundation/game/offer_type.h"

namespace kestrova::shop {

/// Whatever wants to be seen by the player in his base: a subscription that he has won, VIP, offers, chests. One after the
/// other with some peace between them, and only while nothing else asks for him.
class PromotionsPresenter : public Component {
    COMPONENT(PromotionsPresenter, Component)

    void FirstFrame() override;

private:
    Routine PresentInTurn();
    bool IsPlayerAtRest() const;
    bool PresentNext();
    static std::vector<OfferType> ChooseOffers(bool isVisitOver);

    std::vector<OfferType> dueOffers_;
    bool hasPresentedWares_ = false;  // one round of them for each visit
};

/// Tells until when the player is a VIP, each time that this changes.
class BattleVipSubscriptionListener : public Component {
    COMPONENT(BattleVipSubscriptionListener, Component)

    void Enabled() override;
};

}  // namespace kestrova::shop
