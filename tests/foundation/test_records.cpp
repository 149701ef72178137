#include "tests/foundation/test_records.h"

namespace kestrova::depot {

REGISTER_RECORD(Cargo)
REGISTER_RECORD(Crate)
REGISTER_RECORD(Truck)
REGISTER_RECORD(Manifest)

}  // namespace kestrova::depot
