#include "foundation/game/weapon_name.h"

#include "foundation/game/authored_names.h"
#include "foundation/game/weapon_names.h"

namespace kestrova {

static_assert(noWeapon == WeaponName::None);

const EnumTable& TableOf(WeaponName) {
    static const std::string names = WithAuthoredNames(
        DeclarationOf(WeaponName{}),
        {.File = "configuration/Weapons.json",
         .Numbers = "above 1000",
         .IsAllowed = [](std::string_view, std::int32_t number) { return number > int(noWeapon); }});
    static const EnumTable table("WeaponName", names);
    return table;
}

}  // namespace kestrova
