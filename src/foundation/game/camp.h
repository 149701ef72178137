#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The sides of a battle.
ENUM(Camp, Attacker, Defender)

constexpr Camp GetOpponentCamp(Camp camp) { return camp == Camp::Attacker ? Camp::Defender : Camp::Attacker; }

}  // namespace kestrova
