#pragma once

#include "foundation/game/soldier_class.h"

namespace kestrova {

/// The classes of soldiers: players' classes below 100, enemies from 101, bosses from 201, legends from 301. Icons and
/// models have the same names.
ENUM_NAMES(SoldierClass, Doctor = 1, Rocketeer, Commando, Sniper, Spy, Trooper, Scout, ScoutGirl = 57,
           // Enemies.
           EnemyTrooper = 101, EnemyCommando, EnemyManiac, EnemyNinja, EnemyFlameman, EnemyTrooperJungle,
           EnemyCommandoJungle, EnemyManiacJungle, EnemyNinjaJungle, EnemyFlamemanJungle, EnemyDailyMob,
           // Bosses.
           BossMain = 201, BossTinhead, BossTinheadJungle, BossDailyGoody = 251, BossDailyBogeyman,
           BossDailySmiley, BossDailyGrelko, BossDailyEight, BossDailyTobbin,
           // Legends.
           Ravolt = 301, Brumhal, Kettow, Dovran, Lurcet, Fenwild, Tormagen, Quarrin, Wendro, Skarn, Vaylo,
           Orrick, Pellock, Haldur, Ironvell, PlagueDoctor, Miravel = 351, Selvane, Aquenne)

}  // namespace kestrova
