#pragma once

#include "foundation/game/threat.h"
#include "local_server/balance.h"
#include "players/career/account.h"

namespace kestrova::career {

/// Something that can be fought now.
struct Target {
    std::string Kind;  // as in the path of its requests
    std::string Start;
    std::string Id;
    PlayerReward Reward;
    kestrova::Threat Threat;  // as the briefing tells it
    local_server::Waves Waves;
};
std::vector<Target> FindTargets(Account& me);

/// How often his squad, as it stands there, would win.
double ChanceAgainst(const Account& me, const Target& target);

struct Outcome {
    bool IsWon;
    PlayerReward Loot;
};
/// To the end, with everything that the base gives for it. None: nobody may go.
std::optional<Outcome> Fight(Account& me, const Target& target);

}  // namespace kestrova::career
