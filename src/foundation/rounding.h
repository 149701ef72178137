#pragma once

#include "foundation/errors.h"

#include <cmath>
#include <cstdint>
#include <limits>

namespace kestrova {

/// A fraction cut toward zero. What a 32-bit number cannot hold is an OverflowError.
inline std::int32_t TruncateToInt(double value) {
    using Limits = std::numeric_limits<std::int32_t>;
    const double whole = std::trunc(value);
    if (!(whole >= Limits::min() && whole <= Limits::max()))  // also what is no number
        throw OverflowError("Arithmetic operation resulted in an overflow.");
    return std::int32_t(whole);
}

/// The nearest whole number; an exact half goes to the even neighbour.
inline std::int32_t RoundToInt(double value) { return TruncateToInt(std::nearbyint(value)); }

}  // namespace kestrova
