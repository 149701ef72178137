#pragma once

#include "battle/field/battle_grid.h"
#include "battle/playback/battle_action.h"

namespace kestrova::battle {

/// Creates the action for an entry that changes a soldier's state, such as burning, healing or a bonus. Null for other
/// kinds of entries.
BattleActionPointer CreateStatusAction(BattleGrid& grid, const ActionLog& log);
/// The effect that ends with this entry; None if the entry ends no effect.
EffectType EndedBy(const ActionLog& log);

}  // namespace kestrova::battle
