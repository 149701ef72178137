#pragma once

#include "battle/field/battle_grid.h"
#include "battle/playback/battle_action.h"

namespace kestrova::battle {

/// Entries that tell how somebody is: he burns, recovers, grows stronger. None: it is another kind of entry.
BattleActionPointer CreateStatusAction(BattleGrid& grid, const ActionLog& log);
/// What an entry says to be over. None: it says nothing of that kind.
EffectType EndedBy(const ActionLog& log);

}  // namespace kestrova::battle
