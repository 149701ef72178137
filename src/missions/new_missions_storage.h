#pragma once

namespace kestrova::model {
class Player;
}

/// Stores on this device which kinds of missions and which leagues each player has seen on the map.
namespace kestrova::missions {

/// True if the map has kinds of missions or leagues that the player hasn't seen yet.
bool IsNewMissionsAvailable(const model::Player& player);
void SetAsViewedAvailableMissions(const model::Player& player);

}  // namespace kestrova::missions
