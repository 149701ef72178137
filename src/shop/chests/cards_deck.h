#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"
#include "shop/chests/chest_cards_sequence.h"
#include "shop/chests/chest_reward_card.h"
#include "ui/rewards/card_effects.h"

namespace kestrova::shop {

/// A strip of cards that runs past a pointer and stops at each one that the player gets.
class CardsDeck : public Component {
    COMPONENT(CardsDeck, Component)
    FIELD(Handle<SceneObject>, Strip)
    FIELD(Handle<SceneObject>, Dealt)  // cards fly from the pointer to here
    FIELD(Handle<Widget>, Dusk)        // all but the last one sinks into it
    FIELD(Handle<SceneObject>, Last)   // which stands here
    FIELD(Handle<Widget>, ArrowGlow)   // the pointer flares up when the last card is near
    FIELD(Template, Card, "chest_reward_card")
    FIELD(float, CardWidth, 176)
    FIELD(float, CardTime, 1.1f)      // seconds of the way to a card
    FIELD(float, LastCardTime, 2.8f)  // and to the last one

    Event<> CardsRevealed;  // a moment after the last one

    void Created() override;
    void RevealCards(ChestSequenceData data);
    void ShowNextCard();  // at once
    void ClearCards();

private:
    Routine Run();
    void FlashArrows() const;
    void PutOnStrip(int target, int card);
    void Place(float position);
    const PlayerReward& RewardAt(int place) const;
    Handle<ChestRewardCard> Deal(int drop);
    Routine Celebrate(Handle<ChestRewardCard> card, ui::CardEffects effects);

    ChestSequenceData data_;
    std::vector<Handle<ChestRewardCard>> cards_;
    std::vector<int> places_;        // which card of the strip each of them shows
    std::map<int, int> dropPlaces_;  // where on the strip the drops lie
    float position_ = 0;             // of the pointer, in cards
    bool isHurried_ = false;
    RoutineHandle run_;
};

}  // namespace kestrova::shop
