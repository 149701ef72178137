#pragma once

namespace kestrova {

/// The scenes of battles with several waves have three landscapes, each in three lights. BattleLocationBack::Segments has
/// a number for each wave: 1 to 3 are the landscapes by day, 4 to 6 and 7 to 9 the same in the scene's other lights. 0 is
/// an empty landscape.
inline constexpr int LandscapesCount = 3, LightsCount = 3;

}  // namespace kestrova
