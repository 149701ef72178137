#pragma once

#include "configuration/weapon.h"
#include "foundation/random.h"

namespace kestrova::battle {

/// One shot of an attack, and whom it hurts.
struct Shot {
    int Index = 0;
    SoldierIdentity Target;              // whom it is aimed at
    std::vector<DamageLogItem> Damages;  // none: it misses

    bool IsHit() const { return !Damages.empty(); }
};

/// What the log tells of an attack as shots in their order. It says which ones hit; the others miss one of the targets,
/// after the hits or among them, as the weapon does.
std::vector<Shot> ArrangeShots(const DamageLog& damage, SoldierIdentity firstTarget,
                               SuccessfulShotsOrder order, Random& random);

}  // namespace kestrova::battle
