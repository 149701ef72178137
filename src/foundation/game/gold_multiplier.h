#pragma once

namespace kestrova {

// The player can buy coins that multiply the gold he earns.

/// Rounds fractions up.
int MultiplyGold(int gold, double multiplier);
/// The gold to add to what was already earned when the player replaces his coin by a better one.
int TopUpGold(int gold, double ownedMultiplier, double newMultiplier);

}  // namespace kestrova
