#include "configuration/weapon.h"

#include "configuration/authored_file.h"
#include "foundation/game/weapon_names.h"
#include "foundation/json/register_record.h"

namespace kestrova {

REGISTER_RECORD(WeaponProperties)
REGISTER_RECORD(Weapon)

static const Weapon* Find(WeaponName name) {
    static const auto weapons = [] {
        auto rows = configuration::ReadAuthored<Dictionary<WeaponName, Weapon>>("Weapons");
        for (const WeaponName each : EnumValues<WeaponName>())
            configuration::RowOf(rows, each, "Weapons");  // throws if it is missing
        return rows;
    }();
    return weapons.Find(name);
}

const Weapon& Weapon::Of(WeaponName name) {
    const Weapon* const found = Find(name);
    return found ? *found : *Find(WeaponName::AssaultRifle1);
}

const WeaponProperties& WeaponProperties::Of(const WeaponAttackInfo& attack) {
    const Weapon& weapon = Weapon::Of(attack.WeaponName);
    return attack.IsPrimaryAttack() || !weapon.Second ? weapon : *weapon.Second;
}

}  // namespace kestrova
