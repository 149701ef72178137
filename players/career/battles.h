#pragma once

#include "local_server/balance.h"
#include "players/career/account.h"

namespace kestrova::career {

/// Something that can be fought now.
struct Target {
    std::string Kind;  // as in the path of its requests
    std::string Start;
    std::string Id;
    PlayerReward Reward;
    local_server::Waves Waves;
};
std::vector<Target> FindTargets(Account& me);

/// How often his squad, as it stands there, would win.
double ChanceAgainst(const Account& me, const local_server::Waves& waves);

/// To the end, with everything that the base gives for it. Whether it is won; none: nobody may go.
std::optional<bool> Fight(Account& me, const Target& target);

}  // namespace kestrova::career
