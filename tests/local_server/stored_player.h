#pragma once

#include "foundation/json/json.h"
#include "local_server/profile.h"
#include "local_server/server.h"

namespace kestrova::local_server {

/// Changes what a server has stored of its player; his client hears of it with the next profile.
template <class Edit>  // of a ServerProfile
void EditProfile(Server& server, Edit edit) {
    auto profile = FromJson<ServerProfile>(server.Handle({.Verb = "GET", .Path = "/local/profile"}).Body);
    edit(profile);
    server.Handle({.Verb = "PUT", .Path = "/local/profile", .Body = ToJson(profile)});
}

/// From now on nobody can stand up to his squad.
inline void MakeInvincible(networking::PlayerDTO& player) {
    constexpr int most = 255;  // that travels into a battle
    for (const auto& each : player.Army->Soldiers) each->Attack = each->Defense = each->HealthPoints = most;
}

}  // namespace kestrova::local_server
