#pragma once

#include <limits>

namespace kestrova {

/// Something opaque fills the screen in this layer: nothing below it is drawn.
struct Cover {
    static constexpr int None = std::numeric_limits<int>::min();
    static inline int Layer = None;
};

}  // namespace kestrova
