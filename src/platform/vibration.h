#pragma once

#include <functional>

namespace kestrova::platform {

/// Vibrates the phone briefly. Does nothing on other devices.
inline std::function<void()> Vibrate = [] {};

}  // namespace kestrova::platform
