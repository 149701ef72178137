#pragma once

#include "foundation/game/record_spaces.h"

namespace kestrova::configuration {

/// What the records of the document call themselves where "$type" tells their kind.
inline constexpr RecordSpaceName RecordSpace = ConfigurationSpace;
inline constexpr RecordSpaceName PresentationSpace{"Lumbrook.Kestrova.Common.Configuration.Presentation",
                                                   "Lumbrook.Kestrova.Common"};

}  // namespace kestrova::configuration
