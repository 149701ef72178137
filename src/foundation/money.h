#pragma once

#include "foundation/json/record.h"

#include <cstdint>
#include <string>

namespace kestrova {

/// An amount of gold and cash. Sums and products are clamped to 32 bits.
struct Money {
    RECORD(Money)
    FIELD(std::int32_t, Real)     // gold
    FIELD(std::int32_t, Virtual)  // cash

    bool operator==(const Money&) const = default;
    Money operator+(Money b) const;
    Money operator-(Money b) const;
    Money operator*(double factor) const;  // rounds, exact halves to the even neighbour
    bool IsEnough(Money cost) const { return Real >= cost.Real && Virtual >= cost.Virtual; }
};

std::string ToText(Money);  // "5, 1200"

}  // namespace kestrova
