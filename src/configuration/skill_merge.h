#pragma once

#include "configuration/game_config_provider.h"
#include "foundation/game/skill_data.h"

namespace kestrova::configuration {

// The rules for merging cards. The game and its server both use them.

enum class SkillMerge { Impossible, NeedsEvolution, Possible };

/// Whether two cards can be merged. `heavier` must be the card with more points or, if the points are equal, with the
/// higher grade. NeedsEvolution: `heavier` is at the last level of its grade and must evolve first.
SkillMerge CheckMerge(const SkillData& heavier, const SkillData& lighter, const GameConfigProvider& rules);
/// Merges `other` into `card`. `card` gets the higher grade of both, and all points that fit into this grade. Returns
/// true if `other` is used up. Otherwise `other` keeps the remaining points.
bool MergeCards(SkillData& card, SkillData& other, const GameConfigProvider& rules);

}  // namespace kestrova::configuration
