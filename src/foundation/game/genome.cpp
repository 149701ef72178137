#include "foundation/game/full_name.h"
#include "foundation/game/genome.h"

#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD_IN(CommonSpace, FaceIdentity)
REGISTER_RECORD_IN(CommonSpace, Genome)
REGISTER_RECORD_IN(CommonSpace, FullName)

}  // namespace kestrova
