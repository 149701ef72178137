#pragma once

#include "foundation/json/record_info.h"

namespace kestrova::networking {

/// The namespace of requests and answers in "$type".
inline constexpr RecordSpaceName RecordSpace{"Lumbrook.Kestrova.Communication.DataTransferObjects",
                                             "Lumbrook.Kestrova.Communication"};

}  // namespace kestrova::networking
