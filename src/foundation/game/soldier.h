#pragma once

#include "foundation/enum.h"

namespace kestrova {

namespace Constants {
inline constexpr int NotInFightingSquadIndex = -1;
}

ENUM(SoldierGrade, Common, Uncommon, Rare, Epic, Legendary)
ENUM(SoldierStatus, Ready, Training, Healing)
/// A soldier's status as shown to the player. Soldiers who are neither healing nor training are InSquad or, outside the
/// squad, NotBusy.
ENUM(SoldierState, NotBusy, InSquad, Healing, Training)
ENUM(WoundName, None, Scratch, Light, Medium, Serious, Critical)
ENUM(BaseParameter, Attack = 2, Defense, Accuracy, HealthPoints, Speed)

constexpr bool IsFirst(SoldierGrade grade) { return grade == SoldierGrade::Common; }
constexpr bool IsLast(SoldierGrade grade) { return grade == SoldierGrade::Legendary; }
/// The next higher and lower grade. The last and the first return themselves.
constexpr SoldierGrade Next(SoldierGrade grade) {
    return IsLast(grade) ? grade : SoldierGrade(int(grade) + 1);
}
constexpr SoldierGrade Previous(SoldierGrade grade) {
    return IsFirst(grade) ? grade : SoldierGrade(int(grade) - 1);
}

}  // namespace kestrova
