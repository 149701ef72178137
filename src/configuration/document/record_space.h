#pragma once

#include "foundation/game/record_spaces.h"

namespace kestrova::configuration {

/// The namespaces in "$type" of the document's records.
inline constexpr RecordSpaceName RecordSpace = ConfigurationSpace;
inline constexpr RecordSpaceName PresentationSpace{"Lumbrook.Kestrova.Common.Configuration.Presentation",
                                                   "Lumbrook.Kestrova.Common"};

}  // namespace kestrova::configuration
