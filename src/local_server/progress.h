#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

// Where the player stands in each kind of mission.

void WinCampaignMission(Call& call);
/// The chest of a finished stage; the next one begins.
void CollectCampaignStage(Call& call);

}  // namespace kestrova::local_server
