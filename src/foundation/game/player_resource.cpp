#include "foundation/game/player_resource.h"

#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(CommonSpace, PlayerResource)

}  // namespace kestrova
