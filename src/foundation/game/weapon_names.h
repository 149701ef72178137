#pragma once

#include "foundation/game/weapon_name.h"

namespace kestrova {

/// A weapon that code doesn't name needs no name here: its row in Weapons.json brings its number. If its name moves
/// here, it keeps the number, because stored battles contain it.
ENUM_NAMES(WeaponName, None = 1000, Knife, AssaultRifle1, Minigun1, RocketLauncher1, SniperRifle1, Shotgun1,
           AssaultRifle2, ArmyGun, AssaultRifle3, Shotgun2, Shotgun3, MolotovCocktail, Minigun2, Minigun3,
           BlindnessGrenade1, SniperRifle2, DeafenGrenade, Quadrocopter, ShockingLauncher, NapalmLauncher,
           Stone, Shocker, PoisonGrenade, LaserRifle, AssaultRifleM14, Magnum1, SignalGun, SniperRifle3,
           Magnum2, Shotgun4, AssaultRifle4, RocketLauncher2, Minigun4, BlindnessGrenade2, BlindnessGrenade3,
           VacuumGrenade, AssaultRifleF2000, Katana, Guitar, TwinSniperRifle, HookShotgun, GatlingLaser, MP5,
           PingPongPaddle, SafariGun, MK, Chirrel, RPK, Drommel, TressamM2HB, Velkor, MentalSpoon, Tamberlux,
           Kettie, Pendrel18c, BossAssaultRifleF2000, BossGatlingLaser, BossHookShotgun, BossKatana,
           BossTwinSniperRifle, BossRocketLauncher2, Wakizashi, Ambersted, Quorvex1, Corvane1887,
           PlagueRiffle, PlagueFlask)

}  // namespace kestrova
