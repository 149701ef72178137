#include "foundation/game/chest_quality.h"

#include "foundation/game/chest_qualities.h"

namespace kestrova {

ENUM_TABLE(ChestQuality)

}  // namespace kestrova
