#pragma once

#include "foundation/event.h"

#include <string>

namespace kestrova::platform {

struct Links {
    /// Raised with the address of a link that no program of this machine can open. The desktop may take seconds to find
    /// out, so OpenLink has returned true.
    static Event<const std::string&> Failed;
};

}  // namespace kestrova::platform
