#pragma once

#include "configuration/game_config_provider.h"

namespace kestrova::configuration {

// How cards merge, for the game and for its server.

enum class SkillMerge { Impossible, NeedsEvolution, Possible };

/// The heavier card has more points or, with as many points, the higher grade. It must evolve first when it has reached the
/// end of its grade.
SkillMerge CheckMerge(const SkillData& heavier, const SkillData& lighter, const GameConfigProvider& rules);
/// The card takes the higher grade of both, and as many of the other's points as this grade can hold. True: the other card
/// is used up.
bool TakePoints(SkillData& card, SkillData& other, const GameConfigProvider& rules);

}  // namespace kestrova::configuration
