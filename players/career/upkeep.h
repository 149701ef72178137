#pragma once

#include "players/career/account.h"

namespace kestrova::career {

// What somebody does in his base.

/// Everything that waits to be picked up, and whatever chests he gets for it.
void Collect(Account& me);
/// Healed and new soldiers, the best ones in the squad, and for whoever improves them levels, grades and cards.
void CareForArmy(Account& me, bool improves);
/// Those whose healing costs next to nothing.
void Heal(Account& me);
void ChooseSquad(Account& me);
/// Whoever is ready again before the next visit.
void Train(Account& me, TimeSpan untilNext);

}  // namespace kestrova::career
