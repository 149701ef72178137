#pragma once

#include <map>
#include <string>

namespace kestrova::local_server {
class Server;
}

namespace kestrova::random_player {

/// What a player owns, in words: "gold" 500, "soldier 7" "Second, level 5, 100 FireBall:30".
using Belongings = std::map<std::string, std::string>;

Belongings AsTheGameSays();
Belongings AsTheServerSays(local_server::Server& server);

/// The first thing that is not the same; empty: none.
std::string FindDifference(const Belongings& game, const Belongings& server);

}  // namespace kestrova::random_player
