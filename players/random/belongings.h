#pragma once

#include "model/player/player.h"

#include <map>
#include <string>
#include <vector>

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

/// What got less.
struct Loss {
    std::string What;
    int Before, Count;
    bool IsForGood() const;  // a soldier or a card
};

/// All that gets less while this lives, each time for itself: a reward may come with the same touch.
class Losses {
public:
    Losses();
    const std::vector<Loss>& All();

private:
    using Counts = std::vector<std::pair<const char*, int>>;
    Counts Count() const;  // empty: he is not logged in
    void Compare();

    model::Player* const player_ = GameContext::Find<model::Player>();
    Counts had_ = Count();
    std::vector<Loss> all_;
    Connection purse_;
};

}  // namespace kestrova::random_player
