#pragma once

#include "configuration/game_config_provider.h"
#include "foundation/battle/battle_info.h"

#include <filesystem>

namespace kestrova::local_server {

/// A wave of the battle that new players see before they have an army: the veterans win it, and nobody falls.
SimulationInfo FightStoryWave(int wave, const GameConfigProvider& rules);

/// Both waves. The game reads them instead of asking a server.
void WriteStoryBattles(const std::filesystem::path& folder, const GameConfigProvider& rules);

}  // namespace kestrova::local_server
