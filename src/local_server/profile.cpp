#include "local_server/profile.h"

#include "foundation/json/json.h"
#include "foundation/json/register_record.h"

namespace kestrova::local_server {

REGISTER_RECORD(MissionVersions)
REGISTER_RECORD(ServerProfile)

ServerProfile ReadProfile(const std::string& player, const std::string& document) try {
    auto profile = FromJson<ServerProfile>(document);
    if (!profile.Player) throw SerializationError("There is no player in it.");
    return profile;
} catch (const SerializationError& error) { throw DamagedProfile(player, error.what()); }

}  // namespace kestrova::local_server
