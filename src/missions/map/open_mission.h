#pragma once

#include "missions/map/map_buttons.h"

namespace kestrova::missions {

/// Handles a tap on a button of the world map: opens the mission, or explains why it isn't available.
void OpenMission(const MissionButtonSettings& button);

}  // namespace kestrova::missions
