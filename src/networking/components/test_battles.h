#pragma once

#include "foundation/battle/battle_info.h"
#include "networking/game_operation.h"

namespace kestrova::configuration {
struct TestBattleConfig;
}

namespace kestrova::networking {

// Battles that a developers' server works out for nobody in particular. `authToken` tells it who asks. What fails ends in the
// log alone.
Request<SimulationInfo> SimulateRandomBattle(ServerAccess& server, const std::string& authToken);
Request<SimulationInfo> SimulateTestBattle(ServerAccess& server, const std::string& authToken,
                                           const configuration::TestBattleConfig& battleConfig);

}  // namespace kestrova::networking
