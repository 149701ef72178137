#pragma once

#include "foundation/game/threat.h"
#include "local_server/balance.h"
#include "players/career/account.h"

namespace kestrova::career {

/// A mission or raid that is available now.
struct Target {
    std::string Kind;  // as in the URL of its requests
    std::string Start;
    std::string Id;
    PlayerReward Reward;
    kestrova::Threat Threat;  // the difficulty that the briefing shows
    local_server::Waves Waves;
    local_server::Orders Orders = {};
};
std::vector<Target> FindTargets(Account& me);

/// The share of simulated battles that the current squad wins.
double ChanceAgainst(const Account& me, const Target& target);

struct Outcome {
    bool IsWon;
    PlayerReward Loot;
};
/// Fights the battle to its end, with all help that the base provides. Empty: the server refused the squad.
std::optional<Outcome> Fight(Account& me, const Target& target);

}  // namespace kestrova::career
