#pragma once

namespace kestrova {

/// The number of campaign missions meant for a player's first day. After a defeat in one of them its enemies become
/// weaker at once; in later missions only on the next day.
inline constexpr int FirstDayMissions = 9;

}  // namespace kestrova
