#pragma once

#include "foundation/battle/battle_info.h"

namespace kestrova::battle {

/// What one side brings into the torture room.
struct TortureChoice {
    SoldierClass Class = SoldierClass::Trooper;
    WeaponName Weapon = WeaponName::AssaultRifle1;
    SkillName Skill{};
};

struct Torture {
    TortureChoice Executor, Victim;
    bool IsMortal = false, IsCritical = false;
};

/// A battle of one against one, made up to look at: what the victim's card does, what the executor's does, and his attack.
SimulationInfo WriteTorture(const Torture& torture);

}  // namespace kestrova::battle
