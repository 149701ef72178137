#include "local_server/profile.h"

#include "foundation/json/register_record.h"

namespace kestrova::local_server {

REGISTER_RECORD(MissionVersions)
REGISTER_RECORD(ServerProfile)

}  // namespace kestrova::local_server
