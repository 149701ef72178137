#pragma once

#include "foundation/errors.h"

#include <cmath>
#include <cstdint>
#include <limits>

namespace kestrova {

/// Truncates toward zero. Throws OverflowError if the result does not fit into 32 bits.
inline std::int32_t TruncateToInt(double value) {
    using Limits = std::numeric_limits<std::int32_t>;
    const double whole = std::trunc(value);
    if (!(whole >= Limits::min() && whole <= Limits::max()))  // NaN fails, too
        throw OverflowError("Arithmetic operation resulted in an overflow.");
    return std::int32_t(whole);
}

/// Rounds to the nearest integer, exact halves to the even neighbour. Throws OverflowError like TruncateToInt.
inline std::int32_t RoundToInt(double value) { return TruncateToInt(std::nearbyint(value)); }

}  // namespace kestrova
