#include "networking/dto/resources_dto.h"

#include "foundation/json/register_record.h"
#include "networking/record_space.h"

namespace kestrova::networking {

REGISTER_RECORD(PlayerResourcesDTO)
REGISTER_RECORD(RenameResponseDTO)
REGISTER_RECORD(BuyResourceProductResponseDTO)

}  // namespace kestrova::networking
