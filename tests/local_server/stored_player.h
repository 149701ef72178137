#pragma once

#include "foundation/device_clock.h"
#include "foundation/json/json.h"
#include "local_server/profile.h"
#include "local_server/server.h"

namespace kestrova::local_server {

/// Changes the player's profile on the server. The client gets it with the next login.
template <class Edit>  // a function that takes a ServerProfile
void EditProfile(Server& server, Edit edit) {
    auto profile = FromJson<ServerProfile>(server.Handle({.Verb = "GET", .Path = "/local/profile"}).Body);
    edit(profile);
    server.Handle({.Verb = "PUT", .Path = "/local/profile", .Body = ToJson(profile)});
}

/// Makes the player's squad win all battles from now on.
inline void MakeInvincible(networking::PlayerDTO& player) {
    constexpr int most = 255;  // parameters are sent to battles as bytes
    for (const auto& each : player.Army->Soldiers)
        each->Attack = each->Defense = each->HealthPoints = each->Accuracy = most;
}

/// Sends the soldier to the hospital. Two minutes or less are healed for free.
inline void Wound(networking::SoldierDTO& soldier, TimeSpan time) {
    soldier.Status = SoldierStatus::Healing;
    soldier.Wound->Name = WoundName::Light;
    soldier.Wound->Timer = New<QuickTimer>();
    soldier.Wound->Timer->Start(time, UtcNow());
}

}  // namespace kestrova::local_server
