#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

/// Finishes what time has finished: healing, trainings, recruits, new missions and all the rest. So a request that
/// synchronises something only returns it, and no timer that is over ever leaves the server, but one that a video has ended.
void Settle(Call& call);

}  // namespace kestrova::local_server
