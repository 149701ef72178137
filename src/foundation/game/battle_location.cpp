#include "foundation/game/battle_location.h"

#include "foundation/game/record_spaces.h"
#include "foundation/game/taunt_names.h"
#include "foundation/json/register_record.h"

namespace kestrova {

ENUM_TABLE(TauntName)

REGISTER_RECORD_IN(CommonSpace, BattleLocationBack)

}  // namespace kestrova
