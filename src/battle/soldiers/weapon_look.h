#pragma once

#include "foundation/game/weapon_name.h"

namespace kestrova::battle {

/// How a soldier carries a weapon, and what it looks like.
struct WeaponLook {
    const char* Animation;  // assets/animation/
    const char* Model;      // assets/models/Weapons/; none: bare hands

    static WeaponLook Of(WeaponName weapon);
};

}  // namespace kestrova::battle
