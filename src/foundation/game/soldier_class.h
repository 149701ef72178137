#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The classes of soldiers. The names are in soldier_classes.h.
enum class SoldierClass : std::int32_t;
const EnumTable& TableOf(SoldierClass);

bool IsPlayerSoldier(SoldierClass type);  // including legends
bool IsPlayerSoldierGirl(SoldierClass type);
bool IsEnemySoldier(SoldierClass type);      // including bosses
bool IsEnemyBossSoldier(SoldierClass type);  // including daily bosses
bool IsEnemyDailyBossSoldier(SoldierClass type);
bool IsLegendarySoldier(SoldierClass type);

/// All classes in order of their values, except Doctor, which the game does not use.
std::vector<SoldierClass> GetAllSoldierClasses();
std::vector<SoldierClass> GetPlayerSoldierClasses();
std::vector<SoldierClass> GetPlayerRegularSoldierClasses();
std::vector<SoldierClass> GetEnemySoldierClasses();
std::vector<SoldierClass> GetLegendarySoldierClasses();

}  // namespace kestrova
