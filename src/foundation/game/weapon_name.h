#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The names are in weapon_names.h.
enum class WeaponName : std::int32_t;
const EnumTable& TableOf(WeaponName);

inline constexpr WeaponName noWeapon{1000};  // WeaponName::None: bare hands

/// Whether soldiers run up to their target to use this weapon. True for bare hands, too.
bool IsMeleeWeapon(WeaponName weapon);

}  // namespace kestrova
