#pragma once

#include "foundation/json/record_info.h"

namespace kestrova {

/// The namespaces of records that client and server share, as written in "$type".
inline constexpr RecordSpaceName CommonSpace{"Lumbrook.Kestrova.Common", "Lumbrook.Kestrova.Common"};
inline constexpr RecordSpaceName ConfigurationSpace{"Lumbrook.Kestrova.Common.Configuration",
                                                    "Lumbrook.Kestrova.Common"};
inline constexpr RecordSpaceName SimulationSpace{"Lumbrook.Kestrova.Common.Simulation",
                                                 "Lumbrook.Kestrova.Common"};

}  // namespace kestrova
