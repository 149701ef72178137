#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/game/weapon_names.h"

namespace kestrova::battle {

/// The class, weapon and skill of a soldier in the torture room.
struct TortureAssembleData {
    SoldierClass Class = SoldierClass::Trooper;
    WeaponName Weapon = WeaponName::AssaultRifle1;
    SkillName Skill{};
};

struct Torture {
    TortureAssembleData Executor, Victim;
    bool IsMortal = false, IsCritical = false;
};

/// Builds a simulation of one soldier against another, to test how attacks look: first the victim's skill, then the
/// executor's skill and attack.
SimulationInfo MakeTortureSimulation(const Torture& torture);

}  // namespace kestrova::battle
