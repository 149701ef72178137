#pragma once

namespace kestrova {

/// So many missions of the campaign belong to a player's first day. Whoever loses one of them finds its enemies weaker at
/// once, later on the next day.
inline constexpr int FirstDayMissions = 9;

}  // namespace kestrova
