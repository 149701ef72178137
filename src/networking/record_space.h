#pragma once

#include "foundation/json/record_info.h"

namespace kestrova::networking {

/// Where the records of requests and answers live.
inline constexpr RecordSpaceName RecordSpace{"Lumbrook.Kestrova.Communication.DataTransferObjects",
                                             "Lumbrook.Kestrova.Communication"};

}  // namespace kestrova::networking
