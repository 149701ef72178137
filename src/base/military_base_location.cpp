#include "base/military_base_location.h"

#include "platform/platform.h"

namespace kestrova::base {

void MilitaryBaseLocation::OnEntering() { Platform::Get().KeepScreenOn(false); }

}  // namespace kestrova::base
