#include "networking/dto/army_dto.h"

#include "foundation/json/register_record.h"
#include "networking/record_space.h"

namespace kestrova::networking {

REGISTER_RECORD(SkillSlotDTO)
REGISTER_RECORD(TemporaryItemDTO)
REGISTER_RECORD(EvolutionDTO)
REGISTER_RECORD(SoldierEvolutionDTO)
REGISTER_RECORD(SkillEvolutionDTO)
REGISTER_RECORD(WoundDTO)
REGISTER_RECORD(TrainingDTO)
REGISTER_RECORD(AbstractSoldierDTO)
REGISTER_RECORD(SoldierDTO)
REGISTER_RECORD(ArmyDTO)
REGISTER_RECORD(ArsenalDTO)
REGISTER_RECORD(ArmyOperationDTO)
REGISTER_RECORD(SoldierOperationDTO)
REGISTER_RECORD(ResetTrainingsResponseDTO)
REGISTER_RECORD(SkillSlotOperationDTO)

}  // namespace kestrova::networking
