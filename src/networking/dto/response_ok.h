#pragma once

#include "foundation/json/register_record.h"
#include "networking/dto/answer.h"

namespace kestrova::networking {

/// A successful answer. The type of Content depends on the request.
template <class T>
struct ResponseOk : Envelope {
    GENERIC_RECORD(ResponseOk, Envelope)
    FIELD(T, Content)
};

}  // namespace kestrova::networking
