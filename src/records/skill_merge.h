#pragma once

#include "configuration/game_config_provider.h"
#include "records/skill.h"

namespace kestrova::model {

// How cards merge, for the game and for its server.

/// The heavier card has more points or, with as many points, the higher grade.
SkillsMergeResultType GetMergeResultType(const SkillData& heavier, const SkillData& lighter,
                                         const GameConfigProvider& rules);
/// The card takes the higher grade of both, and as many of the other's points as this grade can hold. True: the other card
/// is used up.
bool TakePoints(SkillData& card, SkillData& other, const GameConfigProvider& rules);

}  // namespace kestrova::model
