#pragma once

#include "foundation/battle/battle_info.h"

#include <optional>
#include <utility>

namespace kestrova::battle {

/// What the texts in MissionAdvice.json say about the enemies who use a card.
struct TrickAdvice {
    SkillName Card;
    /// The text's key: a mission with the same trick, or another card. Null if the key is the card's name.
    const char* Term = nullptr;
    /// The class and outfit by which the text names the enemy, if others who use the card look different.
    std::optional<std::pair<SoldierClass, int>> Look = {};
};

/// The advice about the most important trick of these enemies. Null if they use none.
const TrickAdvice* FindAdvice(const SquadInfo& enemies);
/// The text of this advice, in the player's language.
std::string TextOf(const TrickAdvice& advice);

}  // namespace kestrova::battle
