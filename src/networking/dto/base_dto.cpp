#include "networking/dto/base_dto.h"

#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"
#include "networking/record_space.h"

namespace kestrova::networking {

REGISTER_RECORD(RoomImprovementDTO)
REGISTER_RECORD(RoomDTO)
REGISTER_RECORD(MilitaryBaseDTO)
REGISTER_RECORD(StrongBoxDTO)
REGISTER_RECORD(StrongBoxOperationDTO)
REGISTER_RECORD(RecruitingFieldDTO)
REGISTER_RECORD(RecruitingFieldOperationDTO)

}  // namespace kestrova::networking
