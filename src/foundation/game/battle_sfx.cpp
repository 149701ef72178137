#include "foundation/game/battle_sfx.h"

#include "foundation/game/battle_sfx_names.h"

namespace kestrova {

ENUM_TABLE(BattleSfx)

}  // namespace kestrova
