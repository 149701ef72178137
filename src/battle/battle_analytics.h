#pragma once

#include "battle/battle.h"

namespace kestrova::battle {

enum class FinishReason { Normal, Leave };
/// Sums up the whole battle for the analytics services.
void LogBattleFinish(const Battle& battle, FinishReason reason);

}  // namespace kestrova::battle
