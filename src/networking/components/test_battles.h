#pragma once

#include "foundation/battle/battle_info.h"
#include "networking/game_operation.h"

namespace kestrova::configuration {
struct TestBattleConfig;
}

namespace kestrova::networking {

// Create requests for test battles, in which no player takes part. The server at `address` simulates them, or the
// game's server if `address` is empty. `authToken` authorises the developer. Errors are only logged.
Request<SimulationInfo> SimulateRandomBattle(const ServerAccess& game, const std::string& address,
                                             const std::string& authToken);
Request<SimulationInfo> SimulateTestBattle(const ServerAccess& game, const std::string& address,
                                           const std::string& authToken,
                                           const configuration::TestBattleConfig& battleConfig);

}  // namespace kestrova::networking
