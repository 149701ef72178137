#pragma once

#include <functional>

namespace kestrova::platform {

/// Shakes the device once, shortly. Phones do; elsewhere nothing happens.
inline std::function<void()> Vibrate = [] {};

}  // namespace kestrova::platform
