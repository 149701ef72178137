#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The sound effects of battles. The names are in battle_sfx_names.h.
enum class BattleSfx : std::int32_t;
const EnumTable& TableOf(BattleSfx);

}  // namespace kestrova
