#include "battle/shots/weapon_properties.h"

#include "foundation/asset_names.h"

#include <algorithm>
#include <vector>

namespace kestrova::battle {

using namespace Constants::Bullets;
namespace Values = Constants::WeaponProperties;

namespace {

constexpr WeaponProperties Gun(float interval, float speed, const char* bullet) {
    return {.BurstInterval = interval, .BulletSpeed = speed, .Bullet = bullet, .MissEffect = BULLET_MISS};
}

constexpr WeaponProperties HittingFirst(WeaponProperties weapon) {
    weapon.Order = SuccessfulShotsOrder::First;
    return weapon;
}

constexpr WeaponProperties Exploding(WeaponProperties weapon, const char* effect) {
    weapon.HitEffect = effect;
    return weapon;
}

constexpr WeaponProperties Shotgun(float interval, int bullets) {
    WeaponProperties gun = Gun(interval, Values::SHOTGUN_BULLET_SPEED, COMMON_BULLET_NAME);
    gun.BulletsInShot = bullets;
    return HittingFirst(gun);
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

struct Entry {
    std::vector<WeaponName> Weapons;
    WeaponProperties Properties;
};
/// The others shoot like assault rifles.
const std::vector<Entry> firstWays{
    {{WeaponName::Minigun1, WeaponName::Minigun2, WeaponName::Minigun3, WeaponName::RPK,
      WeaponName::TressamM2HB},
     Gun(Values::MACHINEGUN_BURST_INTERVAL, Values::ASSAULT_RIFFLE_BULLET_SPEED,
         AUTOMATIC_WEAPON_BULLET_NAME)},
    {{WeaponName::Minigun4},
     Gun(Values::MAXIM_BURST_INTERVAL, Values::ASSAULT_RIFFLE_BULLET_SPEED, AUTOMATIC_WEAPON_BULLET_NAME)},
    {{WeaponName::GatlingLaser, WeaponName::BossGatlingLaser},
     Gun(Values::MAXIM_BURST_INTERVAL, Values::SHOTGUN_BULLET_SPEED, GATLING_BULLET_NAME)},
    {{WeaponName::SniperRifle1, WeaponName::SniperRifle2, WeaponName::SniperRifle3,
      WeaponName::TwinSniperRifle, WeaponName::BossTwinSniperRifle, WeaponName::MK, WeaponName::Velkor,
      WeaponName::Ambersted},
     Gun(0, Values::ASSAULT_RIFFLE_BULLET_SPEED, SNIPER_RIFLE_BULLET_NAME)},
    {{WeaponName::LaserRifle}, Gun(0, Values::SHOTGUN_BULLET_SPEED, LASER_RIFLE_BULLET_NAME)},
    {{WeaponName::Guitar}, {.BulletSpeed = Values::ASSAULT_RIFFLE_BULLET_SPEED}},
    {{WeaponName::ArmyGun, WeaponName::Magnum1, WeaponName::Pendrel18c},
     Gun(0, Values::PISTOL_BULLET_SPEED, COMMON_BULLET_NAME)},
    {{WeaponName::Corvane1887}, Gun(0, Values::SHOTGUN_BULLET_SPEED, COMMON_BULLET_NAME)},
    {{WeaponName::Magnum2},
     Exploding(Gun(Values::MAGNUM2_BURST_INTERVAL, Values::MAGNUM2_BULLET_SPEED, HOLGARTH_BULLET_NAME),
               MAGNUM2_HIT)},
    {{WeaponName::Chirrel},
     Exploding(Gun(Values::MAGNUM2_BURST_INTERVAL, Values::MAGNUM2_BULLET_SPEED, HOLGARTH_BULLET_NAME),
               ROCKET_HIT3)},
    {{WeaponName::Shotgun1, WeaponName::Shotgun2}, Shotgun(0, Values::SHOTGUN_SHOT_BULLETS_DEFAULT_COUNT)},
    {{WeaponName::Shotgun3, WeaponName::Shotgun4, WeaponName::SafariGun, WeaponName::HookShotgun,
      WeaponName::BossHookShotgun},
     Shotgun(Values::SHOTGUN_BURST_INTERVAL, Values::SHOTGUN_SHOT_BULLETS_MIN_COUNT)},
    {{WeaponName::Drommel}, Shotgun(Values::SHOTGUN_BURST_INTERVAL, 1)},
    {{WeaponName::RocketLauncher1},
     HittingFirst(Rocket(Values::AIR_STRIKE_DELAY_BETWEEN_ROCKETS, Values::ROCKET_SPEED, 2, ROCKET_NAME,
                         ROCKET_HIT1))},
    {{WeaponName::RocketLauncher2, WeaponName::BossRocketLauncher2},
     Rocket(Values::ROCKET_LAUNCHER_DELAY_BETWEEN_ROCKETS, Values::ROCKET2_SPEED, 3, ROCKET2_NAME,
            ROCKET_HIT3)},
    {{WeaponName::Quorvex1}, Rocket(0, Values::ROCKET2_SPEED, 1, ROCKET2_NAME, ROCKET_HIT3)},
    {{WeaponName::SignalGun},
     Exploding(Gun(0, Values::ROCKET_SPEED, SIGNAL_GUN_BULLET_NAME), SIGNAL_ROCKET_HIT)},
    {{WeaponName::ShockingLauncher},
     Thrown(launchSpeed, SHOCKING_LAUNCHER_BULLET_NAME, SHOCKING_LAUNCHER_HIT)},
    {{WeaponName::NapalmLauncher}, Thrown(launchSpeed, NAPALM_LAUNCHER_BULLET_NAME, NAPALM_LAUNCHER_HIT)},
    {{WeaponName::Kettie}, Thrown(launchSpeed, DYNAMITE_BULLET_NAME, ROCKET_HIT3)},
    {{WeaponName::MolotovCocktail}, Thrown(throwSpeed, MOLOTOV_COCKTAIL_BULLET_NAME, MOLOTOV_COCKTAIL_HIT)},
    {{WeaponName::BlindnessGrenade1}, Thrown(throwSpeed, "BlindnessGrenade1", FLASH_GRENADE_HIT)},
    {{WeaponName::BlindnessGrenade2, WeaponName::BlindnessGrenade3},
     Thrown(throwSpeed, "BlindnessGrenade3", HOLY_GRENADE_HIT)},
    {{WeaponName::DeafenGrenade}, Thrown(throwSpeed, "DeafenGrenade", STUN_GRENADE_HIT)},
    {{WeaponName::PoisonGrenade}, Thrown(throwSpeed, POISON_GRENADE_BULLET_NAME, POISON_GRENADE_HIT)},
    {{WeaponName::PlagueFlask}, Thrown(throwSpeed, "PlagueFlask", POISON_GRENADE_HIT)},
    {{WeaponName::VacuumGrenade}, Thrown(throwSpeed, "VacuumGrenade", VACUUM_GRENADE_HIT)},
    {{WeaponName::Stone}, {.BulletSpeed = Values::STONE_THROW_SPEED, .Bullet = "Stone"}},
    {{WeaponName::MP5},
     Gun(Values::ASSAULT_RIFLE_BURST_INTERVAL, Values::ASSAULT_RIFFLE_BULLET_SPEED, MP5_BULLET_NAME)},
    {{WeaponName::AssaultRifleF2000, WeaponName::BossAssaultRifleF2000},
     Gun(Values::ASSAULT_RIFLE_BURST_INTERVAL, Values::ASSAULT_RIFFLE_F2000_BULLET_SPEED,
         AUTOMATIC_WEAPON_BULLET_NAME)},
};

WeaponProperties FirstWayOf(WeaponName weapon) {
    for (const Entry& each : firstWays)
        if (std::ranges::count(each.Weapons, weapon)) return each.Properties;
    if (weapon == WeaponName::None || IsMeleeWeapon(weapon)) return {};
    return Gun(Values::ASSAULT_RIFLE_BURST_INTERVAL, Values::ASSAULT_RIFFLE_BULLET_SPEED,
               AUTOMATIC_WEAPON_BULLET_NAME);
}

}  // namespace

WeaponProperties WeaponProperties::Of(const WeaponAttackInfo& attack) {
    return attack.IsPrimaryAttack() ? FirstWayOf(attack.WeaponName) : SecondWayOf(attack.WeaponName);
}

}  // namespace kestrova::battle
