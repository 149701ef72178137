#pragma once

namespace kestrova::base {

/// Leads to what the player can fight next: the story's mission, or one of the farm when the story is told. A finished
/// stage first gives its chest, and whoever has no squad meets the recruits.
void GoToNextMission();

}  // namespace kestrova::base
