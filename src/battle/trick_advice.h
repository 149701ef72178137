#pragma once

#include "foundation/battle/battle_info.h"

namespace kestrova::battle {

/// What a text in MissionAdvice says about the enemies who use a card.
struct TrickAdvice {
    SkillName Card;
    const char* Term =
        nullptr;  // in MissionAdvice: a campaign mission with the same trick; null: the card's own text
    bool IsDecoy = false;  // whether the player should attack the other enemies first
};

/// The advice about the cleverest of the enemies. Null if none of them uses a trick.
const TrickAdvice* FindAdvice(const SquadInfo& enemies);
/// The text of this advice, in the player's language.
std::string TextOf(const TrickAdvice& advice);

}  // namespace kestrova::battle
