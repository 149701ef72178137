#include "foundation/game/weapon_name.h"

#include "foundation/game/weapon_names.h"

namespace kestrova {

ENUM_TABLE(WeaponName)

static_assert(noWeapon == WeaponName::None);

bool IsMeleeWeapon(WeaponName weapon) {
    using enum WeaponName;
    return weapon == None || weapon == Knife || weapon == Shocker || weapon == Katana ||
           weapon == PingPongPaddle || weapon == MentalSpoon || weapon == BossKatana || weapon == Wakizashi;
}

}  // namespace kestrova
