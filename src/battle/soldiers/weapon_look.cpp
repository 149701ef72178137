#include "battle/soldiers/weapon_look.h"

namespace kestrova::battle {

WeaponLook WeaponLook::Of(WeaponName weapon) {
    using enum WeaponName;
    switch (weapon) {
        case None: return {"BareHands", nullptr};
        case Knife: return {"Knife", "Knife"};
        case Shocker: return {"Knife", "Shocker"};
        case PingPongPaddle:
        case MentalSpoon: return {"Knife", "Paddle"};
        case Katana:
        case BossKatana:
        case Wakizashi: return {"Katana", "Katana"};
        case Minigun1:
        case Minigun2:
        case Minigun3:
        case RPK:
        case TressamM2HB: return {"Minigun", "Minigun1"};
        case Minigun4: return {"Brennick", "Minigun1"};
        case GatlingLaser:
        case BossGatlingLaser: return {"GatlingLaser", "Minigun1"};
        case RocketLauncher1: return {"RocketLauncher", "RocketLauncher1"};
        case RocketLauncher2:
        case BossRocketLauncher2: return {"RocketLauncherM202", "RocketLauncher1"};
        case Quorvex1: return {"Quorvex1", "RocketLauncher1"};
        case SniperRifle1:
        case SniperRifle2:
        case MK:
        case Velkor:
        case Ambersted: return {"SniperRifle", "SniperRifle1"};
        case SniperRifle3: return {"L96", "SniperRifle1"};
        case TwinSniperRifle:
        case BossTwinSniperRifle: return {"TwinSniperRifle", "SniperRifle1"};
        case LaserRifle: return {"LaserRifle", "SniperRifle1"};
        case Shotgun1:
        case SafariGun:
        case Drommel:
        case Corvane1887: return {"ShotgunM1", "Shotgun1"};
        case Shotgun2: return {"ShotgunM2", "Shotgun1"};
        case Shotgun3: return {"ShotgunM3", "Shotgun1"};
        case Shotgun4: return {"DAO12", "Shotgun1"};
        case HookShotgun:
        case BossHookShotgun: return {"HookShotgun", "Shotgun1"};
        case NapalmLauncher:
        case ShockingLauncher: return {"ShotgunM2", "Launcher"};
        case ArmyGun:
        case Magnum1:
        case Pendrel18c:
        case SignalGun: return {"Pistol", "ArmyGun"};
        case Magnum2:
        case Chirrel: return {"HolgarthGun", "ArmyGun"};
        case Guitar: return {"Guitar", "SniperRifle1"};
        case MolotovCocktail:
        case BlindnessGrenade1:
        case BlindnessGrenade2:
        case BlindnessGrenade3:
        case DeafenGrenade:
        case PoisonGrenade:
        case VacuumGrenade:
        case PlagueFlask:
        case Kettie: return {"Grenade", "Grenade"};
        case Stone: return {"Grenade", "Stone"};
        case AssaultRifleM14: return {"M14", "AssaultRifle1"};
        case AssaultRifleF2000:
        case BossAssaultRifleF2000: return {"F2000", "AssaultRifle1"};
        default: return {"AssaultRifle", "AssaultRifle1"};
    }
}

}  // namespace kestrova::battle
