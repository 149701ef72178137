#include "networking/dto/server_url.h"

#include "foundation/json/register_record.h"
#include "networking/record_space.h"

namespace kestrova::networking {

REGISTER_RECORD(LoggerData)
REGISTER_RECORD(ServerUrlData)

}  // namespace kestrova::networking
