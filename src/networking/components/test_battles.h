#pragma once

#include "foundation/battle/battle_info.h"
#include "networking/game_operation.h"

namespace kestrova::configuration {
struct TestBattleConfig;
}

namespace kestrova::networking {

// Test battles that a developers' server simulates without a player. `authToken` authorises the developer. Errors are only
// logged.
Request<SimulationInfo> SimulateRandomBattle(ServerAccess& server, const std::string& authToken);
Request<SimulationInfo> SimulateTestBattle(ServerAccess& server, const std::string& authToken,
                                           const configuration::TestBattleConfig& battleConfig);

}  // namespace kestrova::networking
