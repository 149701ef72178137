#pragma once

namespace kestrova {

/// The number of campaign missions meant for a player's first day. If the player loses one of these missions, its
/// enemies become weaker at once. In later missions they become weaker only day by day.
inline constexpr int FirstDayMissions = 9;

}  // namespace kestrova
