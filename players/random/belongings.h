#pragma once

#include "model/player/player.h"

#include <map>
#include <string>
#include <vector>

namespace kestrova::local_server {
class Server;
}

namespace kestrova::random_player {

/// What a player owns, as texts: "gold" → "500", "soldier 7" → "Second, level 5, 100 FireBall:30".
using Belongings = std::map<std::string, std::string>;

Belongings AsTheGameSays();
Belongings AsTheServerSays(local_server::Server& server);

/// Describes the first difference; empty if there is none.
std::string FindDifference(const Belongings& game, const Belongings& server);

/// A loss of gold, cash, stars, soldiers or cards.
struct Loss {
    std::string What;
    int Before, Count;
    bool IsForGood() const;  // true for soldiers and cards
};

/// Records each loss while this object exists. Comparing only start and end would miss losses that are followed by a
/// reward.
class Losses {
public:
    Losses();
    const std::vector<Loss>& All();

private:
    using Counts = std::vector<std::pair<const char*, int>>;
    Counts Count() const;  // empty if the player is not logged in
    void Compare();

    model::Player* const player_ = GameContext::Find<model::Player>();
    Counts had_ = Count();
    std::vector<Loss> all_;
    Connection purse_;
};

}  // namespace kestrova::random_player
