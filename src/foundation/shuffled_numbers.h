#pragma once

#include <cstdint>

namespace kestrova {

/// Returns a number from 0 to `count` - 1 for each turn, in a fixed shuffled order that repeats after `count` turns. So
/// no number is repeated before all others were used. Returns 0 if `count` is 0.
int ShuffledNumberAt(std::uint32_t turn, int count);

}  // namespace kestrova
