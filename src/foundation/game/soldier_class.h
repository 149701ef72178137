#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The classes of soldiers: players' classes below 100, enemies from 101, bosses from 201, legends from 301. Icons and
/// models have the same names.
ENUM(SoldierClass, Doctor = 1, Rocketeer, Commando, Sniper, Spy, Trooper, Scout, ScoutGirl = 57,
     // Enemies.
     EnemyTrooper = 101, EnemyCommando, EnemyManiac, EnemyNinja, EnemyFlameman, EnemyTrooperJungle,
     EnemyCommandoJungle, EnemyManiacJungle, EnemyNinjaJungle, EnemyFlamemanJungle, EnemyDailyMob,
     // Bosses.
     BossMain = 201, BossTinhead, BossTinheadJungle, BossDailyGoody = 251, BossDailyBogeyman, BossDailySmiley,
     BossDailyGrelko, BossDailyEight, BossDailyTobbin,
     // Legends.
     Ravolt = 301, Brumhal, Kettow, Dovran, Lurcet, Fenwild, Tormagen, Quarrin, Wendro, Skarn, Vaylo, Orrick,
     Pellock, Haldur, Ironvell, PlagueDoctor, Miravel = 351, Selvane, Aquenne)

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
