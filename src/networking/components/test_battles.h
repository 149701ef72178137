#pragma once

#include "foundation/battle/battle_info.h"
#include "networking/game_operation.h"

namespace kestrova::configuration {
struct TestBattleConfig;
}

namespace kestrova::networking {

// Battles without a player, which the server at `address` computes; empty: the game's server. `authToken` names the
// developer. A failure is logged and nothing more.
Request<SimulationInfo> SimulateRandomBattle(const ServerAccess& game, const std::string& address,
                                             const std::string& authToken);
Request<SimulationInfo> SimulateTestBattle(const ServerAccess& game, const std::string& address,
                                           const std::string& authToken,
                                           const configuration::TestBattleConfig& battleConfig);

}  // namespace kestrova::networking
