#pragma once

#include "foundation/enum.h"
#include "foundation/game/weapon_name.h"

namespace kestrova {

/// The skills of cards: weapons from 101 to 199, abilities above 200.
ENUM(SkillName, WeaponAssaultRifle1 = 101, WeaponKnife, WeaponRocketLauncher1, WeaponMinigun1 = 105,
     WeaponSniperRifle1, WeaponShotgun1, WeaponArmyGun, WeaponAssaultRifleM14, WeaponShotgun2, WeaponShotgun3,
     WeaponAssaultRifle2, WeaponAssaultRifle3, WeaponMinigun2, WeaponMinigun3, WeaponSniperRifle2,
     WeaponQuadrocopter = 119, WeaponShockingLauncher, WeaponNapalmLauncher, WeaponStone, WeaponShocker,
     WeaponLaserRifle = 125, WeaponMagnum1 = 127, WeaponSignalGun, WeaponSniperRifle3, WeaponMagnum2,
     WeaponShotgun4, WeaponAssaultRifle4, WeaponRocketLauncher2, WeaponMinigun4, WeaponAssaultRifleF2000,
     WeaponKatana, WeaponGuitar, WeaponTwinSniperRifle, WeaponHookShotgun, WeaponGatlingLaser, WeaponMP5,
     WeaponPingPongPaddle, WeaponSafariGun, WeaponMK, WeaponChirrel, WeaponRPK, WeaponSavage,
     WeaponTressamM2HB, WeaponMosin, WeaponMentalSpoon, WeaponDavuroduzaruzu, WeaponKettie, WeaponPendrel18c,
     WeaponWakizashi, WeaponSpringfield, WeaponZF1, WeaponCorvane1887, WeaponPlagueRiffle,
     // Weapons of enemies.
     WeaponEnemy1 = 160, WeaponEnemy2, WeaponEnemy3, WeaponEnemy4, WeaponEnemy5,
     WeaponBossAssaultRifleF2000 = 188, WeaponBossGatlingLaser, WeaponBossHookShotgun, WeaponBossKatana,
     WeaponBossTwinSniperRifle, WeaponBossRocketLauncher2, WeaponEnemyAssaultRifle4, WeaponEnemyShotgun4,
     WeaponEnemyShotgun2, WeaponEnemyShotgun1, WeaponEnemyKnife, WeaponEnemyAssaultRifle1,
     // Abilities.
     Rage = 203, KeenEye, ThickForehead1, Rich, Regeneration1, Hardy, Compass, RevolutionaryBeret, GasAttack,
     Resistance = 213, Teleportation = 215, Camouflage, PartisanMedicine, PartisanCamouflage, Motorcycle,
     Cigar, Heal = 223, MassHeal, Resurrection, MolotovCocktail, BlindnessGrenade1, DeafenGrenade,
     BlindnessGrenade2, BlindnessGrenade3, ThickForehead2, ThickForehead3, ThickForehead4, Regeneration2,
     HolyFire, Sadist, MoleHoles, AfghanSyndrome, Provocation, AnEyeForAnEye, ReflectDamage, InstantKarma,
     VacuumGrenade, Matreshka, BoxingShorts, SheriffStar, SelfiePhoto, Orvelle, Wok, LuckyFilter, Dumbbell,
     Buttpan, TheChoice, Venmark, PhantomPain, ArmyTokens, BossVacuumGrenade, BossHolyFire, Milkshake,
     Declaration, Multipassport, AlarmClock, RollerSkates, Dw40, EnergyBar, Fan, Pepper, Wheel, Whip,
     PlagueFlask)

ENUM(SkillGrade, Common, Uncommon, Rare, Epic, Legendary)

constexpr bool IsFirst(SkillGrade grade) { return grade == SkillGrade::Common; }
constexpr bool IsLast(SkillGrade grade) { return grade == SkillGrade::Legendary; }
/// The next higher and lower grade. The last and the first return themselves.
constexpr SkillGrade Next(SkillGrade grade) { return IsLast(grade) ? grade : SkillGrade(int(grade) + 1); }
constexpr SkillGrade Previous(SkillGrade grade) {
    return IsFirst(grade) ? grade : SkillGrade(int(grade) - 1);
}

constexpr bool IsWeapon(SkillName skill) { return int(skill) > 100 && int(skill) < 200; }
constexpr bool IsAbility(SkillName skill) { return int(skill) > 200; }
bool IsEnemySkill(SkillName skill);  // enemies' cards, which players never own

std::vector<SkillName> GetWeapons();
std::vector<SkillName> GetAbilities();
std::vector<SkillName> GetWeaponsAndAbilities();
std::vector<SkillName> GetAllImplementedSkills();

/// The weapon of a card, or None for abilities.
WeaponName GetSkillWeapon(SkillName skill);
/// The card with this weapon. If both players and enemies have such a card, returns the players' card. Throws
/// NotImplementedError if no card has this weapon.
SkillName GetWeaponSkill(WeaponName weapon);

}  // namespace kestrova
