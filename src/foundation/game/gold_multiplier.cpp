#include "foundation/game/gold_multiplier.h"

#include "foundation/rounding.h"

namespace kestrova {

int MultiplyGold(int gold, double multiplier) { return TruncateToInt(std::ceil(gold * multiplier)); }

int ExtraGoldAfterUpgrade(int gold, double ownedMultiplier, double newMultiplier) {
    return std::max(0, RoundToInt(gold * (newMultiplier - ownedMultiplier)));
}

}  // namespace kestrova
