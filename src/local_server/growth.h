#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

/// What the document's classes gain with each level now.
Growth GrowthOf(const Realm& realm);

/// Whoever joined before his class was changed is as good as a recruit of today.
void FollowClasses(Call& call);

}  // namespace kestrova::local_server
