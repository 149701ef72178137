#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

/// Short, of letters, digits and a few signs.
bool IsArmyName(const std::string& name);
/// What a player begins with, by the server's preset.
ServerProfile MakePlayer(Visit& visit, const std::string& id, const std::string& name,
                         const std::string& country);

/// The videos of a day.
Ref<networking::AdRewardsDTO> MakeAdRewards(const configuration::AdConfig& config);

}  // namespace kestrova::local_server
