#pragma once

#include "battle/battle.h"

namespace kestrova::battle {

enum class FinishReason { Normal, Leave };
/// Sends a summary of the whole battle to the analytics services.
void LogBattleFinish(const Battle& battle, FinishReason reason);

}  // namespace kestrova::battle
