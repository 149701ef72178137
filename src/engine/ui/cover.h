#pragma once

#include <limits>

namespace kestrova {

/// The UiRoot::Layer of an opaque screen that covers everything else, e.g. the loading screen. Lower layers are not
/// drawn meanwhile.
struct Cover {
    static constexpr int None = std::numeric_limits<int>::min();
    static inline int Layer = None;
};

}  // namespace kestrova
