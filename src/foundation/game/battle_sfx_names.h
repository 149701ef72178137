#pragma once

#include "foundation/game/battle_sfx.h"

namespace kestrova {

/// Each value has the name of its sound in assets/audio/sounds.json.
ENUM_NAMES(BattleSfx, None, Knife, AssaultRifle, Minigun, RocketLauncher, SniperRifle, ShotgunMark1, ArmyGun,
           ShotgunMark2, ShotgunMark3, MolotovCocktail, BlindnessGrenade, DeafenGrenade, Quadrocopter,
           ShockingLauncher, ShockingLauncherHit, NapalmLauncher, NapalmLauncherHit, Stone, Shocker, Crossbow,
           LaserRifle, Net, Magnum, SignalGun, Tolbrin, DeafenBlindnessGrenade, DeafenBlindnessGrenadeMiss,
           DeafenGrenadeHit, BlindnessGrenadeHit, MolotovCocktailHit, RocketLauncherHit, SignalGunHit,
           StoneHit, StoneFatal, FacePunch, KnifeFatal, Teleport, Suffer = 39, Regeneration, DeathEnemy,
           DeathTrooper, AssaultRifle4Short, Magnum2, Minigun4Long, RocketLauncher2, ShotgunMark4,
           SniperRifle3, AssaultRifle4Long, Minigun4Short, RocketLauncher2Hit, AfghanSyndrome, Provocation,
           Invisibility, Katana01, Katana02, Katana03, KatanaIdle, VacuumGrenadeHit, AnEyeForAnEye,
           ReflectDamage, InstantKarma, InstantKarmaPlant, InstantKarmaWeight, InstantKarmaBooks,
           InstantKarmaBall, InstantKarmaAnvil, InstantKarmaTV, Bleeding, GatlingLaser, Guitar1, Guitar2,
           DoubleTrouble, AssaultRifleF2000, AssaultRifleF2000UnderbarrelGrenade, AssaultRifleF2000Ricochet,
           GatlingLaserIdle, AssaultRifleF2000GrenadeHit, HookShotgunShot, HookShotgunHook,
           AssaultRifleM14Long, AssaultRifleM14Short, MotorbikeMoving, MotorbikeBrake, MP5, PingPongPaddle,
           SafaryGun, MK, Chirrel, RPK, Drommel, Velkor, TressamM2HB, Tamberlux, MentalSpoon, PellockLaunch,
           PellockExplosion, Pendrel, Wakizashi, Ambersted, Quorvex1Launch, Quorvex1Explosion, Corvane1887,
           PlagueRiffle, PlagueFlask, PlagueFlaskHit)

}  // namespace kestrova
