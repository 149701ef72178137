#pragma once

namespace kestrova::model {
class Player;
}

/// Which kinds of missions and which leagues the player has seen on the map. Kept on this device, for each player.
namespace kestrova::missions {

/// Something waits there that he has not seen yet.
bool IsNewMissionsAvailable(const model::Player& player);
void SetAsViewedAvailableMissions(const model::Player& player);

}  // namespace kestrova::missions
