#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

/// Whether an army may have this name: at most NAME_LENGTH_LIMIT letters, digits and a few signs.
bool IsValidArmyName(const std::string& name);
/// Makes a new player's profile. The server's StartPreset decides what he owns.
ServerProfile MakePlayer(Visit& visit, const std::string& id, const std::string& name,
                         const std::string& country);

/// The rewards for watching ads, as they are at the beginning of each day.
Ref<networking::AdRewardsDTO> MakeAdRewards(const configuration::AdConfig& config);

}  // namespace kestrova::local_server
