#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

/// What a player begins with, by the server's preset. `old` is whom he replaces: his id and accounts remain.
ServerProfile MakePlayer(Visit& visit, const std::string& id, const std::string& name,
                         const std::string& country);

}  // namespace kestrova::local_server
