#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "foundation/game/offer_type.h"

namespace kestrova::shop {

/// Whatever wants to be seen by the player in his base: a subscription that he has won, VIP, offers, chests, letters. One
/// after the other, and only while nothing else asks for him. Nothing opens under a finger: it comes together with the
/// place, before anybody can aim at a button, or after some peace. What he has paid for is told in the next quiet moment.
class PromotionsPresenter : public Component {
    COMPONENT(PromotionsPresenter, Component)
    FIELD(Handle<SceneObject>, Darkness)  // from one offer to the next: the base would shine up between them

    void FirstFrame() override;
    void Frame() override;

private:
    bool HasRested(double seconds) const;  // since he last touched the screen or the back key
    Routine PresentInTurn();
    bool IsPlayerAtRest() const;
    bool PresentNext();
    bool PresentWares();
    static std::vector<OfferType> ChooseOffers(bool isVisitOver);

    bool isArriving_ = true;  // he has not begun anything here, and nobody has looked for what waits
    double touchedAt_ = 0;
    std::vector<OfferType> dueOffers_;
    bool hasPresentedWares_ = false;  // one round of them for each visit
};

/// Tells until when the player is a VIP, each time that this changes.
class BattleVipSubscriptionListener : public Component {
    COMPONENT(BattleVipSubscriptionListener, Component)

    void Enabled() override;
};

}  // namespace kestrova::shop
