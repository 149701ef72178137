#pragma once

#include "configuration/document/client_config.h"
#include "networking/dto/player_dto.h"

namespace kestrova::base {

/// Adds all rooms with the levels of a new player.
inline void AddRooms(networking::PlayerDTO& player) {
    for (const auto& config : configuration::ClientConfig::Current()->MilitaryBaseConfig->Rooms) {
        networking::RoomDTO& room = player.MilitaryBase->Rooms.emplace_back();
        room.Name = config.Name;
        for (const auto& improvement : config.ImprovementsConfig) {
            networking::RoomImprovementDTO& added = room.Improvements.emplace_back();
            added.Name = improvement.Name;
            added.Level = improvement.InitialLevel;
        }
    }
}

}  // namespace kestrova::base
