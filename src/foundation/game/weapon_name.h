#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// Most names are in weapon_names.h. Rows of Weapons.json add others.
enum class WeaponName : std::int32_t;
const EnumTable& TableOf(WeaponName);

inline constexpr WeaponName noWeapon{1000};  // WeaponName::None: bare hands

}  // namespace kestrova
