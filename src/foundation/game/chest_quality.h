#pragma once

#include "foundation/enum.h"

namespace kestrova {

/// The kinds of chests. The kind determines which rewards a chest may contain. The names are in chest_qualities.h.
enum class ChestQuality : std::int32_t;
const EnumTable& TableOf(ChestQuality);

}  // namespace kestrova
