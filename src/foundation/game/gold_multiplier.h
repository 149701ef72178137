#pragma once

namespace kestrova {

// Whoever has bought a coin for it gets more of the gold that he earns.

/// What is broken is rounded up.
int MultiplyGold(int gold, double multiplier);
/// By how much earlier gold grows when a dearer coin takes the place of the owned one.
int TopUpGold(int gold, double ownedMultiplier, double newMultiplier);

}  // namespace kestrova
