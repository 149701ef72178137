#include "foundation/game/battle_location.h"

#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(CommonSpace, BattleLocationBack)

}  // namespace kestrova
