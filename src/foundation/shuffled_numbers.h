#pragma once

#include <cstdint>

namespace kestrova {

/// Returns the numbers from 0 to `count` - 1 in a fixed shuffled order, one for each turn, then repeats them in the same
/// order. So no number is repeated before all others were used. 0 if `count` is 0.
int ShuffledNumberAt(std::uint32_t turn, int count);

}  // namespace kestrova
