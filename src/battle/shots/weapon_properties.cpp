#include "battle/shots/weapon_properties.h"

#include "foundation/asset_names.h"

namespace kestrova::battle {

using namespace Constants::Bullets;
namespace Values = Constants::WeaponProperties;

namespace {

constexpr WeaponProperties Gun(float interval, float speed, const char* bullet) {
    return {.BurstInterval = interval, .BulletSpeed = speed, .Bullet = bullet, .MissEffect = BULLET_MISS};
}

constexpr WeaponProperties Shotgun(float interval, int bullets) {
    WeaponProperties gun = Gun(interval, Values::SHOTGUN_BULLET_SPEED, COMMON_BULLET_NAME);
    gun.BulletsInShot = bullets;
    gun.Order = SuccessfulShotsOrder::First;
    return gun;
}

constexpr WeaponProperties Rocket(float interval, float speed, float flyAwaySeconds, const char* bullet,
                                  const char* hit) {
    return {.BurstInterval = interval,
            .BulletSpeed = speed,
            .Hit = Aim::BodyOrGround,
            .Miss = Aim::Past,
            .FlyAwaySeconds = flyAwaySeconds,
            .Bullet = bullet,
            .HitEffect = hit,
            .MissEffect = ROCKET_MISS};
}

constexpr WeaponProperties Thrown(float speed, const char* bullet, const char* hit) {
    return {
        .BulletSpeed = speed, .Hit = Aim::Ground, .Miss = Aim::Ground, .Bullet = bullet, .HitEffect = hit};
}

constexpr float throwSpeed = Values::GRENADE_THROW_SPEED, launchSpeed = Values::LAUNCHER_BULLET_SPEED;

/// What hangs under some barrels.
WeaponProperties SecondWayOf(WeaponName weapon) {
    using enum WeaponName;
    switch (weapon) {
        case AssaultRifleM14: return Thrown(throwSpeed, MOLOTOV_COCKTAIL_BULLET_NAME, MOLOTOV_COCKTAIL_HIT);
        case AssaultRifleF2000:
        case BossAssaultRifleF2000:
            return Thrown(Values::ASSAULT_RIFFLE_F2000_BULLET_SPEED, POISON_GRENADE_BULLET_NAME,
                          POISON_GRENADE_HIT);
        case HookShotgun:
        case BossHookShotgun: return {.BulletSpeed = throwSpeed, .Bullet = HOOK_BULLET_NAME};
        default: return {};
    }
}

WeaponProperties FirstWayOf(WeaponName weapon) {
    using enum WeaponName;
    switch (weapon) {
        case Minigun1:
        case Minigun2:
        case Minigun3:
        case RPK:
        case TressamM2HB:
            return Gun(Values::MACHINEGUN_BURST_INTERVAL, Values::ASSAULT_RIFFLE_BULLET_SPEED,
                       AUTOMATIC_WEAPON_BULLET_NAME);
        case Minigun4:
            return Gun(Values::MAXIM_BURST_INTERVAL, Values::ASSAULT_RIFFLE_BULLET_SPEED,
                       AUTOMATIC_WEAPON_BULLET_NAME);
        case GatlingLaser:
        case BossGatlingLaser:
            return Gun(Values::MAXIM_BURST_INTERVAL, Values::SHOTGUN_BULLET_SPEED, GATLING_BULLET_NAME);
        case SniperRifle1:
        case SniperRifle2:
        case SniperRifle3:
        case TwinSniperRifle:
        case BossTwinSniperRifle:
        case MK:
        case Velkor:
        case Ambersted: return Gun(0, Values::ASSAULT_RIFFLE_BULLET_SPEED, SNIPER_RIFLE_BULLET_NAME);
        case LaserRifle: return Gun(0, Values::SHOTGUN_BULLET_SPEED, LASER_RIFLE_BULLET_NAME);
        case Guitar: return {.BulletSpeed = Values::ASSAULT_RIFFLE_BULLET_SPEED};
        case ArmyGun:
        case Magnum1:
        case Pendrel18c: return Gun(0, Values::PISTOL_BULLET_SPEED, COMMON_BULLET_NAME);
        case Corvane1887: return Gun(0, Values::SHOTGUN_BULLET_SPEED, COMMON_BULLET_NAME);
        case Magnum2:
        case Chirrel: {
            WeaponProperties gun =
                Gun(Values::MAGNUM2_BURST_INTERVAL, Values::MAGNUM2_BULLET_SPEED, HOLGARTH_BULLET_NAME);
            gun.HitEffect = weapon == Magnum2 ? MAGNUM2_HIT : ROCKET_HIT3;
            return gun;
        }
        case Shotgun1:
        case Shotgun2: return Shotgun(0, Values::SHOTGUN_SHOT_BULLETS_DEFAULT_COUNT);
        case Shotgun3:
        case Shotgun4:
        case SafariGun:
        case HookShotgun:
        case BossHookShotgun:
            return Shotgun(Values::SHOTGUN_BURST_INTERVAL, Values::SHOTGUN_SHOT_BULLETS_MIN_COUNT);
        case Drommel: return Shotgun(Values::SHOTGUN_BURST_INTERVAL, 1);
        case RocketLauncher1: {
            WeaponProperties launcher = Rocket(Values::AIR_STRIKE_DELAY_BETWEEN_ROCKETS, Values::ROCKET_SPEED,
                                               2, ROCKET_NAME, ROCKET_HIT1);
            launcher.Order = SuccessfulShotsOrder::First;
            return launcher;
        }
        case RocketLauncher2:
        case BossRocketLauncher2:
            return Rocket(Values::ROCKET_LAUNCHER_DELAY_BETWEEN_ROCKETS, Values::ROCKET2_SPEED, 3,
                          ROCKET2_NAME, ROCKET_HIT3);
        case Quorvex1: return Rocket(0, Values::ROCKET2_SPEED, 1, ROCKET2_NAME, ROCKET_HIT3);
        case SignalGun: {
            WeaponProperties gun = Gun(0, Values::ROCKET_SPEED, SIGNAL_GUN_BULLET_NAME);
            gun.HitEffect = gun.MissEffect = SIGNAL_ROCKET_HIT;
            return gun;
        }
        case ShockingLauncher:
            return Thrown(launchSpeed, SHOCKING_LAUNCHER_BULLET_NAME, SHOCKING_LAUNCHER_HIT);
        case NapalmLauncher: return Thrown(launchSpeed, NAPALM_LAUNCHER_BULLET_NAME, NAPALM_LAUNCHER_HIT);
        case Kettie: return Thrown(launchSpeed, DYNAMITE_BULLET_NAME, ROCKET_HIT3);
        case MolotovCocktail: return Thrown(throwSpeed, MOLOTOV_COCKTAIL_BULLET_NAME, MOLOTOV_COCKTAIL_HIT);
        case BlindnessGrenade1: return Thrown(throwSpeed, "BlindnessGrenade1", FLASH_GRENADE_HIT);
        case BlindnessGrenade2:
        case BlindnessGrenade3: return Thrown(throwSpeed, "BlindnessGrenade3", HOLY_GRENADE_HIT);
        case DeafenGrenade: return Thrown(throwSpeed, "DeafenGrenade", STUN_GRENADE_HIT);
        case PoisonGrenade: return Thrown(throwSpeed, POISON_GRENADE_BULLET_NAME, POISON_GRENADE_HIT);
        case PlagueFlask: return Thrown(throwSpeed, "PlagueFlask", POISON_GRENADE_HIT);
        case VacuumGrenade: return Thrown(throwSpeed, "VacuumGrenade", VACUUM_GRENADE_HIT);
        case Stone: return {.BulletSpeed = Values::STONE_THROW_SPEED, .Bullet = "Stone"};
        case MP5:
            return Gun(Values::ASSAULT_RIFLE_BURST_INTERVAL, Values::ASSAULT_RIFFLE_BULLET_SPEED,
                       MP5_BULLET_NAME);
        case AssaultRifleF2000:
        case BossAssaultRifleF2000:
            return Gun(Values::ASSAULT_RIFLE_BURST_INTERVAL, Values::ASSAULT_RIFFLE_F2000_BULLET_SPEED,
                       AUTOMATIC_WEAPON_BULLET_NAME);
        case None:
        case Knife: return {};
        default:
            if (IsMeleeWeapon(weapon)) return {};
            return Gun(Values::ASSAULT_RIFLE_BURST_INTERVAL, Values::ASSAULT_RIFFLE_BULLET_SPEED,
                       AUTOMATIC_WEAPON_BULLET_NAME);
    }
}

}  // namespace

WeaponProperties WeaponProperties::Of(const WeaponAttackInfo& attack) {
    return attack.IsPrimaryAttack() ? FirstWayOf(attack.WeaponName) : SecondWayOf(attack.WeaponName);
}

}  // namespace kestrova::battle
