#pragma once

#include "players/career/account.h"

namespace kestrova::career {

/// Spends half of the stars on new cards for this soldier and half on his weakest equipped card.
void CareForCards(Account& me, int soldier);

}  // namespace kestrova::career
