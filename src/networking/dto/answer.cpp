#include "networking/dto/answer.h"

#include "foundation/json/register_record.h"
#include "networking/record_space.h"

namespace kestrova::networking {

REGISTER_RECORD(Envelope)
REGISTER_RECORD(ResponseError)

}  // namespace kestrova::networking
