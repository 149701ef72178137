#include "startup/authored_tables.h"

#include "configuration/weapon.h"
#include "foundation/game/chest_qualities.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/game/weapon_names.h"
#include "scene/soldiers/soldier_look.h"
#include "ui/rewards/chest.h"

namespace kestrova::startup {

void ReadAuthoredTables() {
    Weapon::Of(noWeapon);
    scene::SoldierLook::Of(SoldierClass::Trooper);
    for (const ChestQuality each : EnumValues<ChestQuality>()) ui::Chest::Of(each);
}

}  // namespace kestrova::startup
