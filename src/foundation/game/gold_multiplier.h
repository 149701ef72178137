#pragma once

namespace kestrova {

// The player can buy coins that multiply the gold that he earns.

/// Rounds fractions up.
int MultiplyGold(int gold, double multiplier);
/// When the player replaces his coin by a better one, he gets this amount on top of `gold`, which he has already
/// earned.
int ExtraGoldAfterUpgrade(int gold, double ownedMultiplier, double newMultiplier);

}  // namespace kestrova
