#pragma once

#include "configuration/game_config_provider.h"

namespace kestrova::configuration {

// The rules for merging cards, used by the game and by its server.

enum class SkillMerge { Impossible, NeedsEvolution, Possible };

/// Whether two cards can merge. `heavier` is the card with more points or, if they are equal, with the higher grade.
/// NeedsEvolution: it is at the last level of its grade and must evolve first.
SkillMerge CheckMerge(const SkillData& heavier, const SkillData& lighter, const GameConfigProvider& rules);
/// Merges `other` into `card`, which gets the higher grade of both and as many points as this grade allows. True: `other` is
/// used up. False: it keeps the remaining points.
bool MergeCards(SkillData& card, SkillData& other, const GameConfigProvider& rules);

}  // namespace kestrova::configuration
