#pragma once

#include "foundation/json/record.h"

#include <cstdint>
#include <string>

namespace kestrova {

/// Gold and cash together. Sums and products stop at the largest 32-bit number, those of two large debts too.
struct Money {
    RECORD(Money)
    FIELD(std::int32_t, Real)     // gold
    FIELD(std::int32_t, Virtual)  // cash

    bool operator==(const Money&) const = default;
    Money operator+(Money b) const;
    Money operator-(Money b) const;
    Money operator*(double factor) const;  // rounded, an exact half to the even neighbour
    bool IsEnough(Money cost) const { return Real >= cost.Real && Virtual >= cost.Virtual; }
};

std::string ToText(Money);  // "5, 1200"

}  // namespace kestrova
