#pragma once

#include "players/career/account.h"

namespace kestrova::career {

// What a simulated player does in the base.

/// Collects all rewards and opens all chests.
void Collect(Account& me);
/// Heals, recruits and chooses the squad; with `improves` also buys levels, grades and cards.
void CareForArmy(Account& me, bool improves);
/// Ends healings that cost little gold.
void Heal(Account& me);
void ChooseSquad(Account& me);
/// Starts trainings that end before the next visit.
void Train(Account& me, TimeSpan untilNext);

}  // namespace kestrova::career
