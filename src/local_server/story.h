#pragma once

#include "configuration/game_config_provider.h"
#include "foundation/battle/battle_info.h"

#include <filesystem>

namespace kestrova::local_server {

/// Simulates a wave of the opening battle, which new players watch before they have an army. The veterans win it, and
/// all of them survive.
SimulationInfo FightStoryWave(int wave, const GameConfigProvider& rules);

/// Writes both waves of the opening battle to files, which the game reads instead of asking a server.
void WriteStoryBattles(const std::filesystem::path& folder, const GameConfigProvider& rules);

}  // namespace kestrova::local_server
