#pragma once

#include "configuration/weapon.h"
#include "foundation/random.h"

namespace kestrova::battle {

/// One shot of an attack, with its damage.
struct Shot {
    int Index = 0;
    SoldierIdentity Target;              // the soldier at whom it is aimed
    std::vector<DamageLogItem> Damages;  // empty if the shot misses

    bool IsHit() const { return !Damages.empty(); }
};

/// Splits the damage of an attack into shots. The log contains only the hits. The remaining shots miss one of the
/// targets; `order` says whether they come after the hits or between them.
std::vector<Shot> ArrangeShots(const DamageLog& damage, SoldierIdentity firstTarget,
                               SuccessfulShotsOrder order, Random& random);

}  // namespace kestrova::battle
