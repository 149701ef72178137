#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"
#include "shop/chests/chest_cards_sequence.h"
#include "shop/chests/chest_reward_card.h"
#include "ui/rewards/card_effects.h"

namespace kestrova::shop {

/// The roulette of an opened chest: a strip of cards runs past a pointer and stops at each card that the player gets.
class CardsDeck : public Component {
    COMPONENT(CardsDeck, Component)
    FIELD(Handle<SceneObject>, Strip)
    FIELD(Handle<Widget>, Blur)        // seen behind the strip while it runs quickly
    FIELD(Handle<SceneObject>, Dealt)  // parent of the won cards, which fly here from the strip
    FIELD(Handle<Widget>, Dusk)        // darkens everything behind the last card
    FIELD(Handle<SceneObject>, Last)   // parent of the last card
    FIELD(Handle<Widget>, ArrowGlow)   // flashes shortly before the last card
    FIELD(Template, Card, "chest_reward_card")
    FIELD(float, CardWidth, 176)
    FIELD(float, CardTime, 1.1f)      // seconds from one card to the next
    FIELD(float, LastCardTime, 2.8f)  // seconds to the last card

    Event<> CardsRevealed;  // raised shortly after the last card was shown

    void Created() override;
    void RevealCards(ChestSequenceData data);
    void ShowNextCard();  // skips the animation to the next card
    void ClearCards();

private:
    Routine Run();
    void FlashArrows() const;
    void PutOnStrip(int target, int card);
    void MoveStripTo(float position, float speed = 0);  // speed: cards a second
    const PlayerReward& RewardAt(int place) const;
    Handle<ChestRewardCard> Deal(int drop);
    Routine PresentLastCard(Handle<ChestRewardCard> card, ui::CardEffects effects);

    ChestSequenceData data_;
    std::vector<Handle<ChestRewardCard>> cards_;
    std::vector<int> places_;  // the strip position that each card shows
    /// The strip positions that don't follow the order of PossibleRewards: a won card and the cards beside it. Strip
    /// position → index in PossibleRewards.
    std::map<int, int> dropPlaces_;
    float position_ = 0;  // strip position at the pointer, in cards
    bool isHurried_ = false;
    RoutineHandle run_;
};

}  // namespace kestrova::shop
