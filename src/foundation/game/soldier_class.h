#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// What a soldier is. The number's band says who can own him; the names are also those of icons and models.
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

bool IsPlayerSoldier(SoldierClass type);  // legendary ones included
bool IsPlayerSoldierGirl(SoldierClass type);
bool IsEnemySoldier(SoldierClass type);      // bosses included
bool IsEnemyBossSoldier(SoldierClass type);  // daily bosses included
bool IsEnemyDailyBossSoldier(SoldierClass type);
bool IsLegendarySoldier(SoldierClass type);

/// Every class but the doctor, who never came into the game; in the order of the values.
std::vector<SoldierClass> GetAllSoldierClasses();
std::vector<SoldierClass> GetPlayerSoldierClasses();
std::vector<SoldierClass> GetPlayerRegularSoldierClasses();
std::vector<SoldierClass> GetEnemySoldierClasses();
std::vector<SoldierClass> GetLegendarySoldierClasses();

}  // namespace kestrova
