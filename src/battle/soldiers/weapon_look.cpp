#include "battle/soldiers/weapon_look.h"

#include <algorithm>
#include <vector>

namespace kestrova::battle {

using enum WeaponName;

namespace {

struct Entry {
    std::vector<WeaponName> Weapons;
    WeaponLook Look;
};
const std::vector<Entry> looks{
    {{None}, {"BareHands", nullptr}},
    {{Knife}, {"Knife", "Knife"}},
    {{Shocker}, {"Knife", "Shocker"}},
    {{PingPongPaddle, MentalSpoon}, {"Knife", "Paddle"}},
    {{Katana, BossKatana, Wakizashi}, {"Katana", "Katana"}},
    {{Minigun1, Minigun2, Minigun3, RPK, TressamM2HB}, {"Minigun", "Minigun1"}},
    {{Minigun4}, {"Brennick", "Minigun1"}},
    {{GatlingLaser, BossGatlingLaser}, {"GatlingLaser", "Minigun1"}},
    {{RocketLauncher1}, {"RocketLauncher", "RocketLauncher1"}},
    {{RocketLauncher2, BossRocketLauncher2}, {"RocketLauncherM202", "RocketLauncher1"}},
    {{Quorvex1}, {"Quorvex1", "RocketLauncher1"}},
    {{SniperRifle1, SniperRifle2, MK, Velkor, Ambersted}, {"SniperRifle", "SniperRifle1"}},
    {{SniperRifle3}, {"L96", "SniperRifle1"}},
    {{TwinSniperRifle, BossTwinSniperRifle}, {"TwinSniperRifle", "SniperRifle1"}},
    {{LaserRifle}, {"LaserRifle", "SniperRifle1"}},
    {{Shotgun1, SafariGun, Drommel, Corvane1887}, {"ShotgunM1", "Shotgun1"}},
    {{Shotgun2}, {"ShotgunM2", "Shotgun1"}},
    {{Shotgun3}, {"ShotgunM3", "Shotgun1"}},
    {{Shotgun4}, {"DAO12", "Shotgun1"}},
    {{HookShotgun, BossHookShotgun}, {"HookShotgun", "Shotgun1"}},
    {{NapalmLauncher, ShockingLauncher}, {"ShotgunM2", "Launcher"}},
    {{ArmyGun, Magnum1, Pendrel18c, SignalGun}, {"Pistol", "ArmyGun"}},
    {{Magnum2, Chirrel}, {"HolgarthGun", "ArmyGun"}},
    {{Guitar}, {"Guitar", "SniperRifle1"}},
    {{MolotovCocktail, BlindnessGrenade1, BlindnessGrenade2, BlindnessGrenade3, DeafenGrenade, PoisonGrenade,
      VacuumGrenade, PlagueFlask, Kettie},
     {"Grenade", "Grenade"}},
    {{Stone}, {"Grenade", "Stone"}},
    {{AssaultRifleM14}, {"M14", "AssaultRifle1"}},
    {{AssaultRifleF2000, BossAssaultRifleF2000}, {"F2000", "AssaultRifle1"}},
};

}  // namespace

WeaponLook WeaponLook::Of(WeaponName weapon) {
    for (const Entry& each : looks)
        if (std::ranges::count(each.Weapons, weapon)) return each.Look;
    return {"AssaultRifle", "AssaultRifle1"};
}

}  // namespace kestrova::battle
