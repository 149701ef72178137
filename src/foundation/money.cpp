#include "foundation/money.h"

#include "foundation/game/record_spaces.h"
#include "foundation/json/register_record.h"

#include <cmath>
#include <limits>

namespace kestrova {

REGISTER_RECORD_IN(CommonSpace, Money)

namespace {

using Limits = std::numeric_limits<std::int32_t>;

std::int32_t SafeAdd(std::int32_t a, std::int32_t b) {
    std::int32_t sum = 0;
    return __builtin_add_overflow(a, b, &sum) ? Limits::max() : sum;
}

std::int32_t SafeMul(std::int32_t value, double factor) {
    const double product = std::nearbyint(value * factor);
    if (std::isnan(product)) return 0;
    return std::int32_t(std::clamp(product, double(Limits::min()), double(Limits::max())));
}

// Returns the smallest 32-bit number unchanged, because its positive counterpart does not fit into 32 bits.
std::int32_t Negated(std::int32_t value) { return std::int32_t(0u - std::uint32_t(value)); }

}  // namespace

Money Money::operator+(Money b) const { return {SafeAdd(Real, b.Real), SafeAdd(Virtual, b.Virtual)}; }
Money Money::operator-(Money b) const { return *this + Money{Negated(b.Real), Negated(b.Virtual)}; }
Money Money::operator*(double factor) const { return {SafeMul(Real, factor), SafeMul(Virtual, factor)}; }

std::string ToText(Money money) { return std::to_string(money.Real) + ", " + std::to_string(money.Virtual); }

}  // namespace kestrova
