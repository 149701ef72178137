#pragma once

#include <limits>

namespace kestrova {

/// The UiRoot::Layer of something opaque that covers the whole screen, e.g. the loading screen. Everything in lower
/// layers is not drawn then.
struct Cover {
    static constexpr int None = std::numeric_limits<int>::min();
    static inline int Layer = None;
};

}  // namespace kestrova
