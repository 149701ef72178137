#pragma once

#include "foundation/game/skill_name.h"

namespace kestrova {

/// The skills of cards: weapons from 101 to 199, abilities above 200. A card that code doesn't name needs no name here:
/// its row in Skills.json brings its number. If its name moves here, it keeps the number, because stored armies contain
/// it.
ENUM_NAMES(SkillName, WeaponAssaultRifle1 = 101, WeaponKnife, WeaponRocketLauncher1, WeaponMinigun1 = 105,
           WeaponSniperRifle1, WeaponShotgun1, WeaponArmyGun, WeaponAssaultRifleM14, WeaponShotgun2,
           WeaponShotgun3, WeaponAssaultRifle2, WeaponAssaultRifle3, WeaponMinigun2, WeaponMinigun3,
           WeaponSniperRifle2, WeaponQuadrocopter = 119, WeaponShockingLauncher, WeaponNapalmLauncher,
           WeaponStone, WeaponShocker, WeaponLaserRifle = 125, WeaponMagnum1 = 127, WeaponSignalGun,
           WeaponSniperRifle3, WeaponMagnum2, WeaponShotgun4, WeaponAssaultRifle4, WeaponRocketLauncher2,
           WeaponMinigun4, WeaponAssaultRifleF2000, WeaponKatana, WeaponGuitar, WeaponTwinSniperRifle,
           WeaponHookShotgun, WeaponGatlingLaser, WeaponMP5, WeaponPingPongPaddle, WeaponSafariGun, WeaponMK,
           WeaponChirrel, WeaponRPK, WeaponSavage, WeaponTressamM2HB, WeaponMosin, WeaponMentalSpoon,
           WeaponDavuroduzaruzu, WeaponKettie, WeaponPendrel18c, WeaponWakizashi, WeaponSpringfield,
           WeaponZF1, WeaponCorvane1887, WeaponPlagueRiffle,
           // Weapons of enemies.
           WeaponEnemy1 = 160, WeaponEnemy2, WeaponEnemy3, WeaponEnemy4, WeaponEnemy5,
           WeaponBossAssaultRifleF2000 = 188, WeaponBossGatlingLaser, WeaponBossHookShotgun, WeaponBossKatana,
           WeaponBossTwinSniperRifle, WeaponBossRocketLauncher2, WeaponEnemyAssaultRifle4,
           WeaponEnemyShotgun4, WeaponEnemyShotgun2, WeaponEnemyShotgun1, WeaponEnemyKnife,
           WeaponEnemyAssaultRifle1,
           // Abilities.
           Rage = 203, KeenEye, ThickForehead1, Rich, Regeneration1, Hardy, Compass, RevolutionaryBeret,
           GasAttack, Resistance = 213, Teleportation = 215, Camouflage, PartisanMedicine, PartisanCamouflage,
           Motorcycle, Cigar, Heal = 223, MassHeal, Resurrection, MolotovCocktail, BlindnessGrenade1,
           DeafenGrenade, BlindnessGrenade2, BlindnessGrenade3, ThickForehead2, ThickForehead3,
           ThickForehead4, Regeneration2, HolyFire, Sadist, MoleHoles, AfghanSyndrome, Provocation,
           AnEyeForAnEye, ReflectDamage, InstantKarma, VacuumGrenade, Matreshka, BoxingShorts, SheriffStar,
           SelfiePhoto, Orvelle, Wok, LuckyFilter, Dumbbell, Buttpan, TheChoice, Venmark, PhantomPain,
           ArmyTokens, BossVacuumGrenade, BossHolyFire, Milkshake, Declaration, Multipassport, AlarmClock,
           RollerSkates, Dw40, EnergyBar, Fan, Pepper, Wheel, Whip, PlagueFlask)

}  // namespace kestrova
