#pragma once

#include "missions/map/map_buttons.h"

namespace kestrova::missions {

/// A tap on the map: leads to the mission, or says why it does not.
void OpenMission(const MapButton& button);

}  // namespace kestrova::missions
