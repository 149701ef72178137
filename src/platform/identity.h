#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace kestrova::platform {

/// The beginning of a device id, for logs and support. The whole id is a secret: anybody who has it can log in as this
/// player.
std::string ShortenDeviceId(std::string_view id);

/// The part of `dataFolder` for a game server at this address. Each server has its own device id, rules and preferences
/// there. Otherwise it could log in to another server as this player, or send data with which the game no longer works
/// elsewhere. The same address with http and https has the same folder.
std::filesystem::path DataFolderOfServer(const std::filesystem::path& dataFolder, std::string_view address);

}  // namespace kestrova::platform
