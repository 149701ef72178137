#pragma once

#include "players/career/account.h"

namespace kestrova::career {

/// Half of the stars buy new cards for this soldier, the others make the weakest one that he uses stronger.
void CareForCards(Account& me, int soldier);

}  // namespace kestrova::career
