#pragma once

#include "configuration/game_config_provider.h"
#include "foundation/battle/battle_info.h"

namespace kestrova::local_server {

struct WaveResult {
    Camp Winner;
    std::vector<ActionLog> Log;
};

/// Simulates a wave and updates the squads in `info`: health, kills, experience and wounds. The same seed gives the
/// same result.
WaveResult FightWave(BattleInfo& info, const GameConfigProvider& rules, std::uint32_t seed);

/// Removes the experience that soldiers gain but don't keep. The game would show it above them.
void RemoveExperience(std::vector<ActionLog>& log);

}  // namespace kestrova::local_server
